import { shell } from './shell'

/**
 * Addresses that the phone's dialler and its mail program open. Values from records are encoded whole: they can neither
 * change the protocol nor add a subject or further receivers.
 */
export const phoneLink = (number: string) => `tel:${encodeURIComponent(number).replaceAll('%2B', '+')}`

export const mailLink = (address: string) => `mailto:${encodeURIComponent(address).replaceAll('%40', '@')}`

/** Opens the dialler with a number; the user starts the call. */
export const callNumber = (number: string) =>
  void (shell ? shell.openAddress(phoneLink(number)) : location.assign(phoneLink(number)))
