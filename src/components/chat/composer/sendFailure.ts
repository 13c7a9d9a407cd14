import { isFromOtherLogin } from '@/utils/network/readError'
import { view } from '@/utils/ui/viewUtil'

/** By the chat service's error code. */
export const sendErrorTexts: Record<number, string> = {
  3123: '文本包含本地审核拦截词',
  4004: '图片消息失败,无效的图片格式',
  4005: '文件消息失败,禁止发送违规封禁的文件',
  7004: '文件不存在,请检查文件路径是否正确',
  7005: '文件大小超出了限制,如果上传文件,最大限制是100MB',
  8001: '消息长度超出限制,消息长度不要超过12K',
  10007: '仅群成员可以发送消息~',
  80001: '消息或者资料中文本存在敏感内容,发送失败',
  80004: '消息中图片存在敏感内容,发送失败',
}

export function showSendFailure(error: unknown) {
  if (isFromOtherLogin(error)) return
  const { code, message } = (error ?? {}) as { code?: unknown; message?: string }
  void view.showToast(sendErrorTexts[Number(code)] ?? (message || '发送失败'))
}
