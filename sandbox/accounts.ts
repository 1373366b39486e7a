export interface Account {
  user: string
  password: string
  role: string
  /** The data centres that let the account in, by number. */
  centres: string[]
}

const password = 'orvane123'

/** Who may sign in. What a person may do stands in data/people.ts. */
export const accounts: readonly Account[] = [
  { user: 'tech', password, role: 'technician', centres: ['main'] },
  { user: 'manager', password, role: 'manager of the work centres', centres: ['main'] },
  { user: 'clerk', password, role: 'service clerk', centres: ['main'] },
  { user: 'guest', password, role: 'outside requester', centres: ['main'] },
  { user: 'both', password, role: 'technician in two data centres', centres: ['main', 'east'] },
  { user: 'sales', password, role: 'sales rights', centres: ['main'] },
]
