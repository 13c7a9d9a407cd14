const groups = {
  性格: ['慢热', '话痨', '社恐但想组队', '乐天派', '佛系', '强迫症', '夜猫子'],
  玩法: ['技术流', '剧情党', '收集癖', '挂机专业户', '气氛组', '指挥型', '奶妈专精'],
  时间: ['早起上分', '午休一局', '周末肝帝', '深夜在线'],
  爱好: ['撸猫', '追番', '健身', '做饭', '摄影', '手办'],
}

/** Words with which gamers describe themselves. */
export const tagGroups = Object.entries(groups).map(([groupName, names], group) => ({
  groupName,
  gamerTags: names.map((name, i) => ({ gamerTagId: String((group + 1) * 100 + i), name })),
}))
export const isTag = (id: string) =>
  tagGroups.some(({ gamerTags }) => gamerTags.some(({ gamerTagId }) => gamerTagId === id))
