import { container } from './container'
import { readFile, saveFile } from './files'

/** Shows a PDF in the phone's viewer or a new tab; saves it where neither is possible. Rejects if it is no PDF. */
export async function openPdf(path: string, name: string) {
  // The type is ours, not the server's: a blob URL has this app's origin, so HTML would run as one of its pages.
  const pdf = new Blob([await readFile(path)], { type: 'application/pdf' })
  if (!(await pdf.slice(0, 1024).text()).includes('%PDF-')) throw new Error('not a PDF')
  if (container.openDocument) return container.openDocument(pdf, name)
  const url = URL.createObjectURL(pdf)
  setTimeout(() => URL.revokeObjectURL(url), 60_000)
  if (!navigator.pdfViewerEnabled || !window.open(url)) await saveFile(path, name)
}
