import { nextTick, watch, type Ref } from 'vue'

export const isField = (element: Element | null) => !!element?.matches('input, textarea, [contenteditable]')

/**
 * Moves the focus, and with it a screen reader, into a dialog that opens, and back when it closes. A field keeps it:
 * taking it would close the keyboard.
 */
export function useDialogFocus(show: Readonly<Ref<boolean>>, dialogOf: () => HTMLElement | undefined) {
  let opener: Element | null = null

  function enter(dialog: HTMLElement) {
    const title = dialog.querySelector('.sheet-title, .confirm-text, h1, h2, h3')
    if (title) dialog.setAttribute('aria-label', title.textContent.trim())
    opener = document.activeElement
    if (!dialog.contains(opener) && !isField(opener)) dialog.focus({ preventScroll: true })
  }

  function leave(dialog: HTMLElement) {
    const hasFocus = document.activeElement === document.body || dialog.contains(document.activeElement)
    if (hasFocus && opener instanceof HTMLElement && !isField(opener)) opener.focus({ preventScroll: true })
  }

  watch(
    show,
    async isOpen => {
      await nextTick()
      const dialog = dialogOf()
      if (dialog && isOpen === show.value) (isOpen ? enter : leave)(dialog)
    },
    { immediate: true },
  )
}
