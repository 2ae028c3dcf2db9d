/*
 * Pins down which web addresses are told who the member is, and in what form. Each row of the
 * table gives a title, an address, an identity and the exact address expected, so the order of the
 * query's fields counts too. The rows pass nothing but the url; what a caller hands over beside it
 * has its own test, as has the question which pages load again after a login.
 */
import { expect, test } from 'vitest'
import { appConfig } from '@/config/app'
import { addressFor, followsLogin } from './address'

const own = `${appConfig.baseUrl}h5`
/**
 * The plus in the token shows the encoding: it has to leave as %2B, since a bare plus in a query
 * reads as a space.
 */
const member = { mobile: '138', token: 't+1', cardDeviceId: 'd9' }
/**
 * Empty texts are still sent, as "mobile=" or "token="; only undefined fields are left out.
 * Without a token is_H5 is missing too.
 */
const visitor = { mobile: '', token: '' }

// The welfare index loses its own query, while other pages keep theirs. Behind "#/" the cut is
// made at the second question mark: "?v=2" stays and "?a=1" goes.
test.each([
  ['any page of the studio learns the number', `${own}/x`, member, `${own}/x?mobile=138`],
  ['and keeps its own query', `${own}/x?a=1&b=2`, member, `${own}/x?a=1&b=2&mobile=138`],
  [
    'some get the token',
    `${own}/coupons/20230325/giftpack?a=1`,
    member,
    `${own}/coupons/20230325/giftpack?a=1&mobile=138&token=t%2B1`,
  ],
  [
    'the welfare pages get it alone',
    `${own}/new-welfare-h5/index?a=1`,
    member,
    `${own}/new-welfare-h5/index?token=t%2B1&is_H5=true`,
  ],
  [
    'but keep the way back that the address names',
    `${own}/new-welfare-h5/index?redirect_url=%2Fpages%2Fa%3Fid%3D5&a=1`,
    member,
    `${own}/new-welfare-h5/index?token=t%2B1&redirect_url=%2Fpages%2Fa%3Fid%3D5&is_H5=true`,
  ],
  ['for a visitor it is empty', `${own}/new-welfare-h5/index`, visitor, `${own}/new-welfare-h5/index?token=`],
  [
    'coupons keep their own query',
    `${own}/receive-coupon?id=3&from=4`,
    member,
    `${own}/receive-coupon?id=3&from=4&mobile=138&token=t%2B1&is_H5=true`,
  ],
  [
    'videos know the device',
    `${own}/activity/video-7`,
    member,
    `${own}/activity/video-7?mobile=138&token=t%2B1&is_H5=true&card_device_id=d9`,
  ],
  [
    'a path may stand behind the hash',
    `${own}/?v=2#/new-welfare-h5/index?a=1`,
    member,
    `${own}/?v=2#/new-welfare-h5/index?token=t%2B1&is_H5=true`,
  ],
  [
    'a fragment in the query is no path',
    `${own}/x?back=/receive-coupon`,
    member,
    `${own}/x?back=/receive-coupon&mobile=138`,
  ],
  [
    'other hosts learn nothing',
    'https://example.org/receive-coupon?a=1',
    member,
    'https://example.org/receive-coupon?a=1',
  ],
  [
    'nor does a host that looks like ours',
    `${own.replace('://', '://x.')}/receive-coupon`,
    member,
    `${own.replace('://', '://x.')}/receive-coupon`,
  ],
])('%s', (_, url, identity, expected) => {
  expect(addressFor({ url }, identity)).toBe(expected)
})

test('what the caller hands over goes along, encoded once', () => {
  // This value has a query of its own, so unencoded its "&hall_id=1" would pass for a field of the
  // outer address. Encoded twice, "%3F" would become "%253F".
  const redirect_url = '/pages/buyCard/detail/index?id=5&hall_id=1'
  // The field "more" is not among the extras, so neither address below carries it.
  const query = { hall_id: '2', redirect_url, more: 'no' }
  expect(addressFor({ url: `${own}/x`, ...query }, visitor)).toBe(
    `${own}/x?mobile=&hall_id=2&redirect_url=${encodeURIComponent(redirect_url)}`,
  )
  // The welfare index takes only redirect_url from the caller; hall_id is dropped here.
  expect(addressFor({ url: `${own}/new-welfare-h5/index`, ...query }, visitor)).toBe(
    `${own}/new-welfare-h5/index?token=&redirect_url=${encodeURIComponent(redirect_url)}`,
  )
})

test('only some pages load again after a login', () => {
  expect(followsLogin(`${own}/receive-coupon`)).toBe(true)
  // This page does get the token, yet is not made anew after a login: the two lists of paths
  // differ.
  expect(followsLogin(`${own}/coupons/20230325/giftpack`)).toBe(false)
  expect(followsLogin('https://example.org/receive-coupon')).toBe(false)
  // A missing address counts as an empty one.
  expect(followsLogin(undefined)).toBe(false)
})
