export const backgroundState = {
  isBackground: false,
  setBackground(value: boolean) {
    backgroundState.isBackground = value
  },
}
