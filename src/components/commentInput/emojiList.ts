/** The emoji that posts and comments offer. Each is a single code point. */
export const emojiList = Array.from(
  '😀😁😂🤣😄😅😆😉😊😋😎😍😘🥰🙂🤗🤩🤔🤨😐😶🙄😏😮😪😴😌😜🤤😒😔🙃🤑😲😤😢😭😨🤯😱🥵🥶😳🤪😡🥳🥺🤫' +
    '👍👎👏🙏🤝💪👌👋👀🔥✨🎉🎮🏆🎁💰💯💔💖🌹🍀🍉🐶🐱',
)
