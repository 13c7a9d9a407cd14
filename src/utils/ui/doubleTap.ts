/** For this many ms after a button has changed, a tap on it counts as the second half of a double tap. */
export const DOUBLE_TAP = 400
