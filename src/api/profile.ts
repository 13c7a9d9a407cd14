/** Each field of the user's own profile is saved by a request of its own. Pictures and voices are object keys. */
export interface ProfileApi {
  'POST /gamer/updateGamerAvatar': { input: { avatar: string } }
  'POST /gamer/updateGamerNickName': { input: { nickName: string } }
  'POST /gamer/updateGamerGender': { input: { sex: 'M' | 'F' } }
  /** "1998-7-5". */
  'POST /gamer/updateGamerBirthday': { input: { birthday: string } }
  'POST /gamer/updateGamerAddress': { input: { province: string; city: string } }
  'POST /gamer/updateGamerSignature': { input: { signature: string } }
  'POST /gamer/updateGamerTags': { input: { tagList: string[] } }
  'POST /gamer/updateGamerLikeGames': { input: { gameIdList: string[] } }

  // For contracted gamers only.
  'POST /stzAvuze/updateVoice': { input: { voiceFile: string; voiceDuration: number } }
  'POST /stzAvuze/updateSrvCoverImg': { input: { coverImg: string } }
  'POST /stzAvuze/updateSrvBackgroundImg': { input: { backgroundImgs: string[] } }
  'POST /stzAvuze/updateSrvSkillImg': { input: { skillImgs: string[] } }
}

declare module './contract' {
  interface Endpoints extends ProfileApi {}
}
