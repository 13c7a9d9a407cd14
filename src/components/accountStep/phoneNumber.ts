export const PHONE_LENGTH = 11

/** A mobile number of the mainland: eleven digits. */
export const isPhone = (text: string) => /^1[3-9]\d{9}$/.test(text)

/** The digits of what was typed, pasted or filled in: "+86 138 0000 0001" counts too. */
export const phoneDigits = (text: string) =>
  text
    .replace(/\D/g, '')
    .replace(/^(00)?86(?=1\d{10})/, '')
    .slice(0, PHONE_LENGTH)

/** A number from an address, perhaps masked ("138****0001"). Any other text is dropped: anybody can write a link. */
export const shownPhone = (text = '') => (/^1[\d*]{10}$/.test(text) ? text : '')
