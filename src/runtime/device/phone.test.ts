/*
 * Compares finished links: encoding spares a number's plus and an address's @, while ? becomes %3F
 * and so starts no mail fields.
 */
import { expect, it } from 'vitest'
import { mailLink, phoneLink } from './phone'

it.each([
  [phoneLink('+86 138-0013-8000'), 'tel:+86%20138-0013-8000'],
  [phoneLink('*#06#'), 'tel:*%2306%23'],
  [mailLink('ann.li+pump@example.com'), 'mailto:ann.li%2Bpump@example.com'],
  [mailLink('a@example.com?bcc=b@example.com&body=x'), 'mailto:a@example.com%3Fbcc%3Db@example.com%26body%3Dx'],
])('a value from a record stays one value: %s', (link, expected) => {
  expect(link).toBe(expected)
})
