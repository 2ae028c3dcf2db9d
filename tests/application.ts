import type { ApplicationBody } from '../src/api/records/coach-application.ts'

/** A coach's application that passes its review. */
export const application: ApplicationBody = {
  avatar: 'coach/3.jpg',
  name: '林小满',
  gender: 2,
  birthday: '1994-04-18',
  initial_teaching_year: '2019',
  class_direction: [1, 3],
  class_mode: [1, 2],
  profile: '教流瑜伽和阴瑜伽，喜欢陪初学者慢慢找到呼吸。',
  display_pics: ['picture/woman/landscape-1.jpg', 'picture/woman/landscape-2.jpg'],
}
