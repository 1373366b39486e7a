import { computed, ref, shallowRef } from 'vue'
import { setCatalogueLocale, type CatalogueLocale } from '@/core/labels'
import { session } from '@/core/session'
import { timeZoneList, zoneOfDevice, type TimeZone } from '@/domain/account/time-zones'
import { system } from '@/runtime/device/system'
import { onPageUnload } from '@/runtime/pages'
import { storage } from '@/runtime/storage'

interface Language {
  name: string
  code: CatalogueLocale
}

export const languageType: readonly [Language, Language] = [
  { name: '简体中文', code: 'zh-Hans' },
  { name: 'English', code: 'en' },
]

export const dateFormats: readonly string[] = ['yyyy-mm-dd', 'mm/dd/yyyy', 'dd/mm/yyyy']

const storedLanguage = () => languageType.find(({ code }) => code === storage.get('locale')) ?? languageType[0]

/** Language, zone and formats: the signed-in user's own, else the device's. */
export const useRegionSettings = (signedIn: boolean) => {
  const user = signedIn ? session.user() : undefined

  const defaultLanguage = shallowRef(storedLanguage())
  const timeZoneParam = shallowRef<TimeZone | undefined>(
    signedIn ? timeZoneList.find(({ number }) => number === user?.userTimezoneNumber) : zoneOfDevice(system.timeZone()),
  )
  const dateFormatParam = ref(user?.userDateFormat || dateFormats[0]!)
  const timeFormatParam = ref(user?.userTimeFormat || 'HH:mm:ss')

  /** All texts change at once, as a preview. */
  const selectLanguageType = (language: Language) => {
    defaultLanguage.value = language
    setCatalogueLocale(language.code)
  }

  const undoLanguage = () => selectLanguageType(storedLanguage())
  onPageUnload(undoLanguage)

  return {
    defaultLanguage,
    timeZoneParam,
    dateFormatParam,
    timeFormatParam,
    /** Zones have Chinese names; everybody else reads those of the IANA database. */
    inChinese: computed(() => defaultLanguage.value.code === 'zh-Hans'),
    selectLanguageType,
    undoLanguage,
  }
}

export type RegionSettings = ReturnType<typeof useRegionSettings>
