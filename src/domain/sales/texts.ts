/*
 * Joins two optional texts, and types records whose members may each be missing.
 */
import type { Text } from '../texts'

type Part = Text | undefined

/** Nothing unless both are there. */
export const pair = (one: Part, between: string, other: Part) => (one && other ? one + between + other : '')

export type Texts<Member extends string> = Partial<Record<Member, Text>>
