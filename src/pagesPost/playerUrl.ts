/** The address of a linked video's player, which is stored without its scheme. Only our own host may be plain HTTP. */
export const playerUrl = (videoUrl: string) =>
  `${videoUrl.startsWith(`${location.host}/`) ? location.protocol : 'https:'}//${videoUrl}`
