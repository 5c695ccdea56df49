export const families = ['单身', '有对象', '已婚', '已婚有孩', '离异', '离异有孩']
export const educations = ['在校学生', '大专以下', '大专', '本科', '硕士', '博士']
