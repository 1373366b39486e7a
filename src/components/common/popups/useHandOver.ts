import { useWrite } from '@/core/writes'

interface Sheet<Choice> {
  close: () => void
  /** Takes a choice that is only to be shown. */
  confirm: (choice: Choice) => void
  /** Takes a choice that is to be stored, and rejects where it was not. */
  save: () => ((choice: Choice) => unknown) | undefined
}

/** How a sheet gives its choice away. One that its holder saves stays open until it is stored. */
export const useHandOver = <Choice>({ close, confirm, save }: Sheet<Choice>) => {
  const { run } = useWrite()
  return (choice: Choice) => {
    const store = save()
    if (store) {
      return run(async () => {
        await store(choice)
        close()
      })
    }
    close()
    return confirm(choice)
  }
}
