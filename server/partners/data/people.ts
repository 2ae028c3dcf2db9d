import { pick, type Chance } from '../../chance.ts'

const familyNames = [...'王李张刘陈杨黄赵吴徐孙朱胡郭何高罗郑梁谢']
const givenNames = '雨桐 思远 若溪 嘉怡 安然 一诺 语嫣 书瑶 景行 可欣 慕青 静姝 亦晴 星野 婉宁 乐言'.split(
  ' ',
)

/** Somebody whom the demo needs in a list, but who never logs in. */
export function madeUpPerson(chance: Chance) {
  return {
    name: pick(chance, familyNames) + pick(chance, givenNames),
    mobile: `1390${String(Math.floor(chance() * 1e7)).padStart(7, '0')}`,
  }
}

interface Applicant {
  name: string
  sex: 0 | 1
  birthday: string
  introduce: string
  daysAgo: number
  /** Why each earlier try was turned down, the oldest first. */
  rejections?: string[]
}

/** Those who wait to join the mentor's team, or were turned down. */
export const demoApplicants: Applicant[] = [
  { name: '叶蓁', sex: 1, birthday: '1995-04-12', daysAgo: 1, introduce: '练习流瑜伽三年，常带同事来上课。' },
  { name: '陆屿', sex: 0, birthday: '1991-09-30', daysAgo: 3, introduce: '健身教练，想把瑜伽介绍给学员。' },
  {
    name: '唐晓',
    sex: 1,
    birthday: '1998-01-23',
    daysAgo: 9,
    introduce: '喜欢瑜伽。',
    rejections: ['请填写个人介绍。', '个人介绍过于简单，请补充练习经历。'],
  },
]

/** The VIP has tried once too. */
export const rejectedMember: Applicant = {
  name: '小念',
  sex: 1,
  birthday: '1990-11-02',
  daysAgo: 6,
  introduce: '会员两年。',
  rejections: ['1. 请填写真实姓名。\n2. 请补充您对平台课程的了解。'],
}
