/** How far the server's clock is ahead of the phone's, in ms. While it isn't known, everything has just been sent. */
let lead = -Infinity

/** Takes the server's time from the `Date` header of a response; another host may not show it. */
export function readServerTime(date: string | null) {
  const time = Date.parse(date ?? '')
  if (time) lead = time - Date.now()
}

/** The server's present time, in ms: what is due must not depend on how the phone's clock is set. */
export const serverNow = () => Date.now() + (Number.isFinite(lead) ? lead : 0)

/** When the server sent something, by the phone's clock. `seconds` is the server's time. */
export const sentAt = (seconds: number) => Math.min(Date.now(), seconds * 1000 - lead)
