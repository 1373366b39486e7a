// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { storage } from '@/runtime/storage'
import { session } from './session'
import {
  assetListAddress,
  fileUrlWithToken,
  isKnownAddress,
  knowWebApplications,
  webApplicationAddress,
  webTabAddress,
} from './web-address'

const host = 'https://host.example:8443'

beforeEach(() => {
  session.init(`${host}/ierp`)
  void session.startToken('a+b/c')
  void storage.set('isKestrovaQor', false)
})

const token = 'a%2Bb%2Fc'
const hosted = 'routeSource=webview&themeName=CONSTR_YELLOW'

test.each([
  ['web/roster', `${host}/web/roster?&${hosted}`],
  ['/web/roster?team=1', `${host}/web/roster?team=1&${hosted}`],
  ['https://elsewhere.example/app', `https://elsewhere.example/app?&${hosted}`],
])('The application %s is stored without a token', (address, full) => {
  expect(webApplicationAddress(address)).toBe(full)
})

test('An application that opens now gets the token', () => {
  expect(webApplicationAddress('web/roster', ['access_token', 'accessToken'])).toBe(
    `${host}/web/roster?&access_token=${token}&accessToken=${token}&${hosted}`,
  )
})

test.each([
  [false, '/qeh/'],
  ['true', '/kestrova-qor/qeh/'],
  [true, '/kestrova-qor/qeh/'],
])('With the customer edition %s the asset list lies below %s', (edition, path) => {
  void storage.set('isKestrovaQor', edition)
  expect(assetListAddress('#5582f3')).toBe(
    `${host}${path}assetlist?sourcePages=/kmr&accessToken=${token}&isFromApp=true&themeColor=#5582f3`,
  )
})

test.each([
  [`${host}/files/me.png`, `${host}/files/me.png?access_token=${token}`],
  [`${host}/files/me.png?size=small`, `${host}/files/me.png?size=small&access_token=${token}`],
  [`${host}/files/me.png?access_token=given`, `${host}/files/me.png?access_token=given`],
  ['https://roster.example/me.png', `https://roster.example/me.png?access_token=${token}`],
  ['https://elsewhere.example/me.png', 'https://elsewhere.example/me.png'],
  [`https://elsewhere.example/?from=${host}/me.png`, `https://elsewhere.example/?from=${host}/me.png`],
  ['https://host.example:8443@elsewhere.example/', 'https://host.example:8443@elsewhere.example/'],
  ['http://', 'http://'],
  ['me.png', 'me.png'],
])('The picture %s is loaded from %s', (address, full) => {
  knowWebApplications(['https://roster.example/app'])
  expect(fileUrlWithToken(address)).toBe(full)
})

test.each([
  [host, true],
  [`${host}/ierp/files/manual.pdf`, true],
  ['https://roster.example', true],
  ['https://host.example', false],
  ['https://elsewhere.example', false],
  ['https://roster.example.elsewhere.example', false],
  ['null', false],
  ['', false],
])('Whether the app listens to %s: %s', (origin, known) => {
  knowWebApplications(['web/roster', 'https://roster.example/app', '', null])
  expect(isKnownAddress(origin)).toBe(known)
})

test('A web tab gets the token as long as its application is configured', () => {
  const address = 'https://roster.example/app?&routeSource=webview'
  void storage.set('webview-tab-url-2', encodeURIComponent(address))
  knowWebApplications(['https://roster.example/app'])
  expect([1, 2].map(webTabAddress)).toEqual(['', `${address}&accessToken=${token}`])
  knowWebApplications([])
  expect(webTabAddress(2)).toBe(address)
})
