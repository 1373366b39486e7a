/*
 * Pins how two version texts compare, how a version is cut out of loose text and what a user is
 * then offered. The step decides the shape of an offer: a release leads to the store or an
 * installer, a patch to a package. The offers are built from one shared record, which no test
 * changes.
 */
import { describe, expect, it } from 'vitest'
import { isForced, offerOf, ownOfferOf, versionIn, versionStep } from './app-update'

describe('a version', () => {
  // Parts compare as numbers, so 1.3.10 follows 1.3.9. A missing part or one like "x" becomes NaN,
  // which fails every comparison: 1.3 and 1.3.1 are no step either way, while 1.4 beats 1.3.42 on
  // the minor part alone.
  it.each([
    ['1.4.0', '1.3.42', 'release'],
    ['2.0.0', '1.9.9', 'release'],
    ['1.4', '1.3.42', 'release'],
    ['1.3.43', '1.3.42', 'patch'],
    ['1.3.10', '1.3.9', 'patch'],
    ['1.3.43-b2', '1.3.42', 'patch'],
    ['1.3.42', '1.3.42', undefined],
    ['1.2.99', '1.3.42', undefined],
    ['0.9.99', '1.3.42', undefined],
    ['1.3', '1.3.1', undefined],
    ['1.3.43', '1.3', undefined],
    ['1.x.9', '1.3.1', undefined],
  ])('%s after %s is a step of the kind %s', (offered, installed, step) => {
    expect(versionStep(offered, installed)).toBe(step)
  })

  it.each([
    ['V1.4.0.7 (beta)', '1.4.0'],
    ['1.4', '1.4'],
    ['soon', undefined],
    [undefined, undefined],
  ])('is found in %s', (text, version) => {
    expect(versionIn(text)).toBe(version)
  })
})

const newest = {
  versionNumber: '1.4.0',
  versionDesc: '更稳',
  forceUpdate: false,
  updateType: 'HOT_UPDATE',
  resource: 'https://maker.example/kmr/1.4.0.wgt',
  appstoreUrl: 'https://store.example/kmr',
}

describe('an offer', () => {
  it('sends a release to the store, whatever the service calls it', () => {
    expect(offerOf(newest, 'release')).toMatchObject({ updateType: 'APP_STORE', downloadUrl: newest.appstoreUrl })
    expect(offerOf(newest, 'patch')).toMatchObject({ updateType: 'HOT_UPDATE', downloadUrl: newest.resource })
  })

  it('of a version of the user’s own names the installer, or the package of that version', () => {
    const user = { version: '1.4.0', standardUrl: 'https://maker.example/full/kmr-1.4.0.apk' }
    // The name is the last piece of the installer's address, cut at ".apk". The offer is forced
    // although the record says false.
    expect(ownOfferOf(newest, user, 'release', '')).toMatchObject({
      versionNumber: 'kmr-1.4.0',
      downloadUrl: user.standardUrl,
      forceUpdate: true,
    })
    expect(ownOfferOf(newest, { version: '1.3.50' }, 'patch', 'https://maker.example/1.3.50.wgt')).toMatchObject({
      versionNumber: '1.3.50',
      updateType: 'HOT_UPDATE',
      downloadUrl: 'https://maker.example/1.3.50.wgt',
    })
  })

  // The service's forceUpdate counts only while the user has no flag; a flag other than
  // FORCE_UPDATING switches it off.
  it.each([
    ['FORCE_UPDATING', false, true],
    ['', true, true],
    [undefined, true, true],
    ['', false, false],
    ['UPDATING_STOP', true, false],
    ['NO_MEG', true, false],
  ])('with the flag %s and forceUpdate %s is forced: %s', (updateFlag, forceUpdate, forced) => {
    expect(isForced({ updateFlag }, { ...offerOf(newest, 'patch'), forceUpdate })).toBe(forced)
  })
})
