import { openPdf } from '@shell/documents'
import { removeTempFile } from '@shell/files'
import { download } from '@shell/network'
import { topPage } from '@shell/pages'
import { addImgPrefix } from '@/mixins/basics'
import { view } from '@/utils/ui/viewUtil'

/** Downloads the signed contract and shows it, unless the user has gone on to another page. */
export async function goLookEsign(signFile: string) {
  const page = topPage()
  const isAwaited = () => topPage() === page
  const fail = (text: string) => void (isAwaited() && view.showToast(text))
  const response = await download(addImgPrefix(signFile)).catch(() => undefined)
  if (!response) return fail('网络异常，请重试')
  const { status, file } = response
  if (status !== 200) fail('下载失败')
  else if (isAwaited()) await openPdf(file.path, '签约协议.pdf').catch(() => fail('打开失败，请检查网络或PDF链接'))
  removeTempFile(file.path)
}
