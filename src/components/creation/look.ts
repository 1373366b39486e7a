import { computed, inject, provide, shallowRef, type InjectionKey, type Ref } from 'vue'
import { zonedNow } from '@/core/times'
import { minuteText } from '@/domain/creation/plan'
import { firstGap, type Check } from '@/domain/ordered-checks'
import { useNow } from '@/runtime/ticker'

interface FormLook {
  wide: boolean
  /** The field at which the checks have stopped, for as long as it lacks what they asked for. */
  marked: Readonly<Ref<string>>
}

const key: InjectionKey<FormLook> = Symbol('form look')

export const provideFormLook = (look: FormLook) => provide(key, look)

export const useFormLook = () => inject(key, () => ({ wide: false, marked: shallowRef('') }), true)

/** The field of the last gap, until it has been filled. */
export const useOpenGap = <Form>(last: Readonly<Ref<string>>, form: () => Form, checks: readonly Check<Form>[]) =>
  computed(() =>
    last.value && checks.some((check) => firstGap(form(), [check])?.field === last.value) ? last.value : '',
  )

/** The present minute of the user's clock, for the limits of pickers. */
export const useMinute = () => {
  const tick = useNow()
  return computed(() => {
    void tick.value
    return minuteText(zonedNow())
  })
}
