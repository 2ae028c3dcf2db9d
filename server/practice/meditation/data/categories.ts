/** The id of a sub-category is that of its top category, followed by its own place. */
export const topCategoryRows = [
  { name: '深度睡眠', icon: 'moon-stars', below: ['入睡引导', '雨声助眠', '海浪助眠'] },
  { name: '舒缓压力', icon: 'wind', below: ['呼吸练习', '身体放松', '自然之声'] },
  { name: '专注当下', icon: 'flower-lotus', below: ['日常正念', '静坐', '颂钵'] },
  { name: '情绪陪伴', icon: 'heart', below: ['情绪急救', '慈心感恩', '冥想故事'] },
]

export const storyCategories = [
  { id: 101, name: '睡前故事' },
  { id: 102, name: '禅意小品' },
  { id: 103, name: '亲密关系' },
  { id: 104, name: '自我成长' },
  { id: 105, name: '职场心法' },
  { id: 106, name: '亲子时光' },
]
