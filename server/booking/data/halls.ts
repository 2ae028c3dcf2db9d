import type { CourseLevel, HallKind } from '../../../src/api/HallCourseApi.ts'
import type { Hall } from '../../../src/api/records/classes.ts'

/** The companies that the studios belong to. */
export const organizations: Record<number, string> = { 1: 'Lumora 上海', 2: 'Lumora 杭州' }

function hall(id: number, organization_id: number, some: Partial<Hall>): Hall {
  return {
    id,
    organization_id,
    organization: organizations[organization_id]!,
    name: '',
    logo: `oss://logo/hall-${id}.jpg`,
    address: '',
    phone: '',
    phone_ext: '',
    longitude_latitude: '',
    pictures: [1, 2, 3].map((number) => `oss://hall/${id}-${number}.jpg`),
    wechat_work_corpid: '',
    wechat_kf_url: '',
    config_type: 1,
    ...some,
  }
}

/** Three studios to go to, and those whose classes are held in the app. */
export const halls = [
  hall(1, 1, {
    name: '静安店',
    address: '上海市静安区南京西路1266号3层',
    phone: '021-55550101',
    phone_ext: '13900000101,13900000102',
    longitude_latitude: '31.2291,121.4486',
    wechat_work_corpid: 'ww0000000000000001',
    wechat_kf_url: 'https://work.lumora.example/kfid/hall-1',
  }),
  hall(2, 1, {
    name: '徐汇滨江店',
    address: '上海市徐汇区龙腾大道2350号1层',
    phone: '021-55550202',
    longitude_latitude: '31.1836,121.4589',
    wechat_kf_url: 'oss://qrcode/hall-2.jpg',
    config_type: 2,
  }),
  hall(3, 2, {
    name: '西湖店',
    address: '杭州市西湖区北山街道曙光路122号',
    phone: '0571-55550303',
    phone_ext: '13900000301',
    longitude_latitude: '30.2652,120.1339',
  }),
  hall(4, 1, { name: '线上小班课', phone: '021-55550101' }),
  hall(5, 1, { name: '线上小班课（测试）', phone: '021-55550101' }),
]

/** By its id, as a number or as text. */
export const hallOf = (id: unknown) => halls.find((hall) => hall.id === Number(id))

/** The one studio that answers for a kind. Private classes in person are looked after by the first studio. */
export const hallOfKind: Record<HallKind, number> = {
  online: 4,
  'online-test': 5,
  offline: 1,
  'offline-test': 5,
  test: 5,
}

export const isOnline = (hallId: number) => hallId > 3

const beginner = { id: 1, name: '初级' }
const middle = { id: 2, name: '中级' }
const advanced = { id: 3, name: '高级' }
const prenatal = { id: 4, name: '孕产' }

/** Not every studio has every level. */
export const levels: Record<number, CourseLevel[]> = {
  1: [beginner, middle, advanced],
  2: [beginner, middle],
  3: [beginner, prenatal],
  4: [beginner, middle],
  5: [beginner],
}
