/*
 * Checks that a partner's links can be read back after being passed on, and that posters come out
 * with the right height and codes. The link tests build an address and give it to the functions
 * that receive it in the app. The poster tests choose a strip for a kind of code or for a
 * material, put it with a picture through `stripPoster` and compare a short outline of the result.
 */
import { describe, expect, test } from 'vitest'
import type { PromotionMaterial } from '@/api/PartnerApi'
import { appConfig } from '@/config/app'
import { parseScannedLink } from '@/utils/codes'
import { inviterOf } from '../advisory/application'
import { codePosterMeasures, codeStrip } from '../index/promotion-codes'
import { materialPosterMeasures, materialStrip } from '../promotion/material'
import { invitationLink, partnerShareLink } from './links'
import { stripPoster, type Poster } from './poster'

// Each name holds characters that mean something in an address. `%41` would turn into `A` if it
// were decoded once too often, and a bare `100%` makes `decodeURIComponent` throw.
test.each(['小满', 'A&B=C', '100%', '%41', '#1 ?+ 好'])(
  'the name %s survives a link, as it is and as a browser passes it on',
  (name) => {
    const link = partnerShareLink(5, { partner_name: name })
    // The link as it was built, as `URL` normalises it, and escaped as a whole, as when it travels
    // inside another address.
    for (const received of [link, new URL(link).href, encodeURIComponent(link)]) {
      expect(parseScannedLink(received)).toEqual({ partner_id: '5', partner_name: name })
    }
  },
)

test('an invitation escapes no more than it must, and the page’s own address counts before it', () => {
  const q = invitationLink(5, '沈 清和')
  expect(q).toBe(`${appConfig.baseUrl}applyShare?partner_id=5&partner_name=沈%20清和`)
  // Both sources name a partner: the page's own 7 wins over the 5 in `q`, while the name, which
  // only `q` has, is still taken from there.
  expect(inviterOf({ q, partner_id: '7' })).toEqual({ partner_id: '7', partner_name: '沈 清和' })
})

describe('posters', () => {
  const picture = { url: 'cover', width: 1125, height: 1500 }
  const user = { partner_id: 5, nickname: '小满', wechat_service_account_qrcode: 'official' }

  /** The height, then each code or picture of one with its place. */
  function outline({ height, views }: Poster) {
    // The first two views are left out of the outline. Of the others, whatever is neither a code
    // nor an image gives an empty list, which `flatMap` drops.
    const placed = views.slice(2).flatMap((view) => {
      if (view.type === 'code') return `${view.text.replace(appConfig.baseUrl, '')} ${view.left},${view.top}`
      return view.type === 'image' ? `picture ${view.left},${view.top}` : []
    })
    return [height, ...placed]
  }

  test.each([
    ['official', {}, [1256, 'official 48,1048']],
    ['official', { wechat_qrcode: 'http://code' }, [1312, 'official 148,1046', 'picture 444,1046']],
    [
      'official',
      { wechat_qrcode: 'http://code', wechat_link: 'link' },
      [1312, 'official 148,1046', 'link 444,1046'],
    ],
    ['h5', { wechat_link: 'link' }, [1256, 'saved 48,1048']],
    ['mp', {}, [1256, 'partnerShare?partner_id=5&partner_name=小满 48,1048']],
  ] as const)('of the code %s with the contact %o', (kind, contact, expected) => {
    // The third argument becomes the code's text for `h5` alone; the other kinds place the
    // official code or a partner link.
    const strip = codeStrip(kind, { ...user, ...contact }, 'saved')
    expect(outline(stripPoster(picture, strip, codePosterMeasures))).toEqual(expected)
  })

  const product = { promotion_type: 1, related_products: { product_type: 0, product_id: 77 } }
  const noAccount = { wechat_service_account_qrcode: '' }

  test.each([
    [{ promotion_type: 0 }, { wechat_link: 'link' }, [1264, 'official 148,1024', 'link 444,1024']],
    [{ promotion_type: 0 }, noAccount, [1208]],
    [product, noAccount, [1208, 'partnerShare?partner_id=5&product_type=0&product_id=77 48,1024']],
    [{ promotion_type: 2, related_page: 3 }, {}, [1208, 'partnerShare?partner_id=5&related_page=3 48,1024']],
    [{ promotion_type: 1 }, {}, [1208]],
  ])('of the material %o for %o', (material, partner, expected) => {
    // The cast lets a row name only the fields that decide its strip.
    const strip = materialStrip(material as PromotionMaterial, { ...user, ...partner })
    expect(outline(stripPoster(picture, strip, materialPosterMeasures))).toEqual(expected)
  })
})
