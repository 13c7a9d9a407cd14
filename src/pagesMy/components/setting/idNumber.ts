const ID_NUMBER = /^[1-9]\d{5}(19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/

/** The form of a resident ID number; the server checks whose it is. */
export const isIdNumber = (text: string) => ID_NUMBER.test(text)

/** In full years, by the birth date in the number. */
export function ageOf(idNumber: string, today = new Date()) {
  const [year, monthDay] = [Number(idNumber.slice(6, 10)), Number(idNumber.slice(10, 14))]
  const hadBirthday = (today.getMonth() + 1) * 100 + today.getDate() >= monthDay
  return today.getFullYear() - year - (hadBirthday ? 0 : 1)
}
