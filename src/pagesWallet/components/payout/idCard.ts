/** The shape of an ID number: area, date of birth, sequence, check character. The server judges the rest. */
export const idCard = (text: string) => /^[1-9]\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX]$/.test(text)
