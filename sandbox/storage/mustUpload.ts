import { Refusal } from '../reply'
import type { Gamer } from '../world'
import { OWNER, type createStorage } from '.'

/** A file that was uploaded for this scene, and not by somebody else. Voices come without an owner. */
export function mustUpload(storage: ReturnType<typeof createStorage>, me: Gamer, key: string, scene: string) {
  const object = key.startsWith(`${scene}/`) ? storage.objects.get(key) : undefined
  if (!object || (object.metadata[OWNER] ?? me.gamerId) !== me.gamerId)
    throw new Refusal('param.error', '文件不存在，请重新上传')
  return key
}
