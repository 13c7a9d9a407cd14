const rewardIcons = new Map([
  ['XJ', 'index/reward_xj.png'],
  ['QB', 'index/reward_qb.png'],
  ['JYZ', 'index/reward_lv.png'],
  ['DJ', 'index/reward_jlb.png'],
  ['PRO', 'index/reward_pro.png'],
  ['VB', 'V.png'],
])

/** The packaged icon of a kind of reward, if it has one. */
export const getRewardImg = (rewardType: string) => rewardIcons.get(rewardType)
