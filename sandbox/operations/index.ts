import { joined } from '../joined'
import type { Operation } from '../operation'

const files = import.meta.glob<{ operations?: Operation[] }>(['./*/**/*.ts', '!**/*.test.ts'], { eager: true })

/** Every business operation that the data centres know, by "GET area/name": what the topics export as `operations`. */
export const operations = joined(
  Object.values(files)
    .flatMap((file) => file.operations ?? [])
    .map((operation) => [`${operation.method} ${operation.area}/${operation.name}`, operation]),
)
