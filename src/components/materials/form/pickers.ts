import { inject, type InjectionKey, type ShallowRef } from 'vue'
import type FormPickers from './FormPickers.vue'

type Pickers = Readonly<ShallowRef<InstanceType<typeof FormPickers> | null>>

export const pickersKey: InjectionKey<Pickers> = Symbol('pickers of the material form')

/** The pickers that all lines of a form share. */
export const usePickers = () => inject(pickersKey)!
