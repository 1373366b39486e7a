import { useUnsentFiles } from '@/components/capture/unsent'
import { useGaps } from '@/components/common/forms/useGaps'
import { leaveField } from '@/components/common/inputs/leave-field'
import { usePrompt } from '@/components/common/popups/usePrompt'
import { isPC } from '@/core/app'
import { inLanguage } from '@/core/labels'
import { plainEntry, type Entry } from '@/domain/creation/entry'
import type { CreationForm } from '@/domain/creation/form'
import type { Check } from '@/domain/ordered-checks'
import { onPageLoad, usePage, type Query } from '@/runtime/pages'
import type { CreationProfile } from '@/store/creation/profile'
import { provideCreation } from '@/store/creation/session'
import { provideFormLook, useOpenGap } from './look'

interface FormPage {
  profile: CreationProfile
  checks: readonly Check<CreationForm>[]
  /** Throws at once for a query that is broken; a request of its own that fails fails the load. */
  readEntry: (query: Query) => Entry | Promise<Entry>
}

/** Sets the page of a creation form up: its layout, its session, its load and its checks. */
export const useFormPage = ({ profile, checks, readEntry }: FormPage) => {
  const { query } = usePage()
  const { tell } = usePrompt()
  const gaps = useGaps({ toTop: true })
  const maySend = useUnsentFiles()
  const wide = query.isPC === undefined ? isPC.value : query.isPC !== 'no'

  const session = provideCreation(profile, {
    onNoType() {
      const names = form.entry.defaultWoTypes.map(({ name }) => name).join(',')
      void tell({ topicon: 'alert', title: `当前区域没有创建${names}工作单的权限，请重新选择区域或联系管理员` })
    },
  })
  const form: CreationForm = session.form

  provideFormLook({ wide, marked: useOpenGap(gaps.marked, () => form, checks) })

  const entryOfQuery = () => {
    try {
      return readEntry(query)
    } catch {
      void tell({
        content: inLanguage(
          '传入的数据无法读取，请手动填写。',
          'The data that was handed over cannot be read. Please fill in the form by hand.',
        ),
      })
      return plainEntry()
    }
  }

  const load = () => session.load(entryOfQuery())
  onPageLoad(load)

  /** Takes what is still being typed, and waits for what the server has still to say about the last choices. */
  const settle = async () => {
    leaveField()
    await session.settled()
  }

  /** False, once the user has read why, when the form lacks something. */
  const passes = async () => {
    await settle()
    return (await gaps.passes(form, checks)) && maySend()
  }

  return { session, form, wide, load, settle, passes, maySend }
}

export type CreationPage = ReturnType<typeof useFormPage>

/** Asks whether a new task of the user's own shall start at once. */
export type AskToStart = () => Promise<'now' | 'later' | undefined> | undefined
