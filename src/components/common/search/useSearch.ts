import { computed, reactive, shallowRef } from 'vue'

/** A place to search in, offered as a row under the search field. */
export interface SearchScope<Value = string> {
  value: Value
  /** Key of a label whose coloured runs show the `values`. */
  label: string
  values?: Record<string, string | null | undefined>
  /** Stands behind the label in the colour of keywords, for labels that have no place for the keyword. */
  keyword?: string
}

/** What a `SearchHeader` knows and its owner draws by. */
export const useSearch = () => {
  const keyword = shallowRef('')
  const focused = shallowRef(false)
  /** The keyword of the search whose results show; empty while there is none. */
  const searched = shallowRef('')

  return reactive({
    keyword,
    focused,
    searched,
    /** The user is choosing where to search. */
    showsScopes: computed(() => focused.value && keyword.value.trim() !== ''),
    /** The user is typing or looks at results: what he browsed before is out of sight. */
    active: computed(() => focused.value || searched.value !== ''),
    clear() {
      keyword.value = ''
      searched.value = ''
      focused.value = false
    },
  })
}

export type Search = ReturnType<typeof useSearch>
