/** Nobody waits for a task in one of these states: it is never due or late. */
export const restingStatuses = ['DRAFT', 'REJECTED', 'COMPLETED', 'PRECLOSED', 'CANCEL', 'CLOSED', 'UNABLE']
