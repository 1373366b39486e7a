/** The code by which a plugin tells why it has failed. */
export const codeOf = (fault: unknown) => (fault as { code?: string } | undefined)?.code ?? ''
