import purify from 'dompurify'

/**
 * Markup from the server or from people, without what could run, ask for input or name things of ours.
 * Formatting, pictures, videos and links with their `target` stay. Every markup that is drawn passes here.
 * Screens that rarely need it import it (or vkHtml) when they do.
 */
export const cleanHtml = (html: string | null | undefined): string =>
  purify.sanitize(html ?? '', {
    USE_PROFILES: { html: true },
    ADD_ATTR: ['target', 'playsinline', 'webkit-playsinline'],
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog'],
    FORBID_ATTR: ['id', 'name'],
  })

/** One text in which something was marked: the marks stay, and nothing else. */
export const cleanMarks = (text: string): string =>
  purify.sanitize(text, { ALLOWED_TAGS: ['em', 'b', 'strong', 'i', 'u', 'mark', 'span', 'font'], ALLOWED_ATTR: [] })
