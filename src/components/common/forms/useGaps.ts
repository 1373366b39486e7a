import { nextTick, shallowRef } from 'vue'
import { t } from '@/core/labels'
import { packToast } from '@/core/toast'
import { firstGap, type Check, type Gap } from '@/domain/ordered-checks'
import { usePage } from '@/runtime/pages'
import { usePageScroll } from '@/runtime/scrolling'
import { usePrompt } from '../popups/usePrompt'

interface Options {
  /**
   * For a long form: once its message is closed, the field is marked and brought up under the page's bar. A block that
   * names the field in `data-anchors` comes up in its place.
   */
  toTop?: boolean
}

/** Runs ordered checks for a page or a sheet: the first gap is told, marked and scrolled to. */
export const useGaps = ({ toTop }: Options = {}) => {
  const page = usePage()
  const scroll = usePageScroll()
  const { tell } = usePrompt()
  /** The field of the last gap; empty once the checks have passed. */
  const marked = shallowRef('')

  const scrollTo = async (field: string) => {
    await nextTick()
    const selector = `[data-field="${CSS.escape(field)}"]`
    // A sheet stands in front of its page.
    const element = page.root.value?.querySelector(selector) ?? page.scroller.value?.querySelector(selector)
    if (!toTop || !element) return element?.scrollIntoView({ block: 'center', behavior: 'smooth' })
    const place = await scroll.measure(element.closest(`[data-anchors~="${CSS.escape(field)}"]`) ?? element)
    const bar = page.scroller.value?.querySelector<HTMLElement>('.nav-bar')?.offsetHeight ?? 0
    // The form may be submitted again while it moves.
    if (place) void scroll.scrollTo(scroll.offset() + place.top - bar)
  }

  const show = async ({ title, text, field = '', toast, duration, icon, confirmText }: Gap) => {
    if (!toTop) marked.value = field
    if (toast) packToast({ title: t(text ?? title ?? ''), duration })
    else {
      await tell({
        topicon: icon,
        title: title && t(title),
        content: text && t(text),
        confirmText: confirmText && t(confirmText),
      })
    }
    if (toTop) marked.value = field
    if (field) await scrollTo(field)
  }

  /** False, once the user has read why, when the form lacks something. */
  const passes = async <Form>(form: Form, checks: readonly Check<Form>[]) => {
    const gap = firstGap(form, checks)
    if (gap) await show(gap)
    else marked.value = ''
    return !gap
  }

  /** Marks a field and scrolls to it, where the user has been told otherwise. */
  const mark = (field: string) => scrollTo((marked.value = field))

  return { marked, passes, show, mark }
}
