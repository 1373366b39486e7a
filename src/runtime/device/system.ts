/** What the phone's system tells of itself and does for the app. */
export const system = {
  /** The code of the phone's language, such as "zh-CN"; empty when it names none. */
  locale: () => navigator.language ?? '',
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  platform: (): 'android' | 'ios' | 'web' => 'web',
}
