import type { InjectionKey } from 'vue'

/** Tells rows that a tree draws them. */
export const inTreeKey: InjectionKey<boolean> = Symbol('in a tree')
