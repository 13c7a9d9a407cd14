/** For requests that always have `data`: a response without it is a failure, not "nothing here". */
export function requireData<Response extends { data?: unknown }>(response: Response) {
  if (!response.data) throw Object.assign(new Error('加载失败，请稍后重试'), { code: 'no_data' })
  return response
}
