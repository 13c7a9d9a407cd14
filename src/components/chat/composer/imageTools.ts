export const IMAGE_TOOLS = {
  camera: { icon: 'i-ph-camera', caption: '拍照' },
  album: { icon: 'i-ph-image', caption: '图片' },
}
export type ImageSource = keyof typeof IMAGE_TOOLS
