/*
 * Describes, as plain data, the questions put to people who sign up or hand in a photo. The
 * activity plans attach the lists to their register and upload steps, and the journey question to
 * the register step as its branch. Fields are optional unless marked `required`.
 */
import type { FormField } from '../../../src/api/records/activity-forms.ts'

export const contactForm: FormField[] = [
  { key: 'name', name: '姓名', type: 'string', required: true, placeholder: '请输入真实姓名' },
  { key: 'phone', name: '手机号', type: 'string', required: true, placeholder: '请输入手机号' },
]

/**
 * Extends the contact form by spreading it, so both lists hold the same two field objects and a
 * change to one of those shows in both.
 */
export const retreatForm: FormField[] = [
  ...contactForm,
  { key: 'id_card', name: '身份证号', type: 'string', placeholder: '用于购买户外保险，选填' },
  { key: 'diet', name: '饮食偏好', type: 'checkbox', values: ['素食', '不吃辣', '无麸质'] },
]

/**
 * The answer decides what is asked next: a case leads either to a `form` or to a further `branch`.
 * Choosing 统一接送 (112) asks for the city, and 上海 (113) then asks for the stop. The stage ids stay
 * within activity 1's hundred and clear of its own steps, 101 to 103.
 */
export const retreatJourney: FormField = {
  key: 'journey',
  name: '出行方式',
  type: 'form',
  placeholder: '请选择出行方式',
  case: [
    {
      value: '自驾前往',
      stage_id: 111,
      form: [{ key: 'plate', name: '车牌号', type: 'string', required: true, placeholder: '用于预留车位' }],
    },
    {
      value: '统一接送',
      stage_id: 112,
      branch: {
        key: 'city',
        name: '出发城市',
        type: 'form',
        placeholder: '请选择出发城市',
        case: [
          {
            value: '上海',
            stage_id: 113,
            form: [
              { key: 'stop', name: '上车点', type: 'select', required: true, options: ['静安寺', '徐家汇'] },
            ],
          },
          {
            value: '杭州',
            stage_id: 114,
            form: [{ key: 'arrival', name: '到站时间', type: 'datePicker', showTime: true, required: true }],
          },
        ],
      },
    },
  ],
}

/**
 * School, grade and class narrow down in this order, and only the class may be left blank. Unlike
 * the stop in the journey, these selects carry no options of their own.
 */
export const campusForm: FormField[] = [
  { key: 'school_id', name: '学校', type: 'select', required: true, placeholder: '请选择学校' },
  { key: 'grade_id', name: '年级', type: 'select', required: true, placeholder: '请选择年级' },
  { key: 'class_id', name: '班级', type: 'select', placeholder: '请选择班级' },
  {
    key: 'is_group',
    name: '参赛形式',
    type: 'radio',
    required: true,
    values: ['个人', '小组'],
    max_number: 3,
  },
  { key: 'instructor', name: '指导老师', type: 'string', placeholder: '选填' },
  { key: 'student_card', name: '学生证', type: 'image' },
]

/**
 * These fields have no `key`, only a name, so names have to stay distinct within the list.
 */
export const photoFields: FormField[] = [
  { name: '拍摄日期', type: 'datePicker', required: true },
  { name: '创作手记', type: 'text', maxLength: 200, placeholder: '说说按下快门的那一刻' },
  { name: '肖像授权书', type: 'file' },
]
