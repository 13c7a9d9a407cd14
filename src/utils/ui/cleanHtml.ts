import purify from 'dompurify'

/**
 * Sanitises HTML: removes scripts, form controls, ids and names; keeps formatting, images, videos and links with their
 * `target`. All rendered markup goes through here. Import it (or vkHtml) lazily where it is rarely needed.
 */
export const cleanHtml = (html: string | null | undefined): string =>
  purify.sanitize(html ?? '', {
    USE_PROFILES: { html: true },
    ADD_ATTR: ['target', 'playsinline', 'webkit-playsinline'],
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button', 'dialog'],
    FORBID_ATTR: ['id', 'name'],
  })

/** Keeps only the tags that highlight search matches. */
export const cleanMarks = (text: string): string =>
  purify.sanitize(text, { ALLOWED_TAGS: ['em', 'b', 'strong', 'i', 'u', 'mark', 'span', 'font'], ALLOWED_ATTR: [] })

/** Keeps only emphasis, colours and line breaks: nothing that loads, plays or takes a tap. */
export const cleanFormatting = (html: string): string =>
  purify.sanitize(html, {
    ALLOWED_TAGS: ['em', 'b', 'strong', 'i', 'u', 'span', 'font', 'p', 'div', 'br'],
    ALLOWED_ATTR: ['color'],
  })
