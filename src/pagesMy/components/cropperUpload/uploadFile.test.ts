import { expect, it, vi } from 'vitest'
import { upload } from '@shell/network'
import { UploadFailure, uploadFile } from './uploadFile'

vi.mock('@shell/network')
vi.mock('@shell/files')

it.each([
  ['a refusal', { status: 200, data: { code: 'param.error', message: '图片太大' } }, '图片太大'],
  ['a refusal without a message', { status: 200, data: { code: 'error' } }, '上传失败'],
  ['a success without a file', { status: 200, data: { code: 'succ' } }, '上传失败'],
  ['another status', { status: 502, data: '<html>' }, '上传失败'],
  ['no response', undefined, '未知错误'],
])('%s is reported as a failure', async (_, reply, message) => {
  const response = reply ? Promise.resolve({ ...reply, headers: new Headers() }) : Promise.reject(new Error('offline'))
  vi.mocked(upload).mockReturnValue(Object.assign(response, { abort() {} }))
  await expect(uploadFile('blob:a', 'avatar')).rejects.toStrictEqual(new UploadFailure(message))
})
