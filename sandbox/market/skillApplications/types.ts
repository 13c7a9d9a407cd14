import type { SkillsrvPriceRule, SkillsrvPropField } from '../../../src/api/skillsrvApply'

/** A kind of skill service, and the form that its sellers fill in. */
export interface SkillType {
  srvTypeId: string
  name: string
  description: string
  fields: SkillsrvPropField[]
  priceRules: SkillsrvPriceRule[]
}

/** The questions with a place of their own on the service's page. The others become rows there. */
export const FIELD = { description: 1, detailImg: 2, subtitle: 3, voice: 4 }

const field = (id: number, fieldType: string, fieldName: string, fieldDesc: string, isRequired = true) => ({
  id,
  fieldType,
  fieldName,
  fieldDesc,
  isRequired,
})
const choices = (...labels: string[]) => labels.map(label => ({ label }))

const fields: SkillsrvPropField[] = [
  field(FIELD.description, 'textarea', '服务介绍', '说说你能带来什么'),
  field(FIELD.detailImg, 'img', '服务详情', '选填，战绩或作品截图', false),
  field(FIELD.subtitle, 'text', '副标题', '用一句话介绍自己'),
  field(FIELD.voice, 'voice', '语音介绍', '', false),
  { ...field(5, 'radio', '游戏区服', '可以接单的区服'), options: choices('全区全服', '官方一区', '官方二区') },
  field(6, 'text', '游戏时长', '选填，如1200小时', false),
]
const rank = {
  ...field(7, 'radio', '最高段位', '选填', false),
  options: choices('黄金', '铂金', '钻石', '大师', '传奇'),
}

const priceRules: SkillsrvPriceRule[] = [
  { id: '01', fieldName: '次', min: 2, max: 200, isRequired: true },
  { id: '02', fieldName: '3次', min: 5, max: 600, isRequired: false },
]

export const skillTypes: SkillType[] = [
  { srvTypeId: '1', name: '陪玩', description: '开麦组队，陪玩家轻松玩上几局', fields, priceRules },
  {
    srvTypeId: '2',
    name: '上分',
    description: '并肩作战，帮玩家冲击更高的段位',
    fields: [...fields, rank],
    priceRules,
  },
  { srvTypeId: '3', name: '日常', description: '一起完成日常和周常，规划资源', fields, priceRules },
  { srvTypeId: '4', name: '教学', description: '一对一讲解操作和思路', fields: [...fields, rank], priceRules },
  { srvTypeId: '5', name: '摄影', description: '为玩家的角色选景、布光、出片', fields, priceRules },
]

export const skillTags = '气氛担当 秒回 高分段 会指挥 心态好 效率高 有耐心 讲得细 审美在线 出片快'.split(' ')
