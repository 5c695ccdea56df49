/** `type` 1 is a series; `role_type` 1 is for listeners, 2 for everybody else. */
export const courses = [
  { id: 1, type: 1, name: '睡个好觉：七天睡眠练习', price: 29.9, role_type: 2 },
  { id: 2, type: 0, name: '分手以后的第一个月', price: 9.9, role_type: 2 },
  { id: 3, type: 0, name: '和父母好好说话', price: 12, role_type: 2 },
  { id: 4, type: 1, name: '倾听的基本功', price: 99, role_type: 1 },
  { id: 5, type: 0, name: '遇到危机来电怎么办', price: 19.9, role_type: 1 },
].map((course) => ({ ...course, list_cover: `/uploads/course/${course.id}.png` }))

const lessonNames: Record<number, string[]> = {
  1: ['今晚先不要求自己睡着', '给身体一个信号', '凌晨醒来怎么办', '和担心约个时间'],
  4: ['听见情绪，不急着给建议', '把话还给对方', '沉默也是回应'],
}

export const lessonsOf = ({ id, name }: { id: number; name: string }) =>
  (lessonNames[id] ?? [name]).map((name, at) => ({
    name,
    video_url: `/uploads/course/${id}-${at + 1}.mp4`,
    duration: 6,
  }))
