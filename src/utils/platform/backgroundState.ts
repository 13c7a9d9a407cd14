/** Whether the app is behind another one. */
export const backgroundState = {
  isBackground: false,
  setBackground(value: boolean) {
    backgroundState.isBackground = value
  },
}
