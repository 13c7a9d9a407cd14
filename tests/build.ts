import { built } from '../scripts/build.mjs'

/** Builds what the browser tests open, once per run and only if it changed. */
export default async function build() {
  const [app, gallery, sandbox, shellTests] = await Promise.all([
    built('app'),
    built('gallery'),
    built('sandbox'),
    built('shellTests'),
  ])
  Object.assign(process.env, {
    BUILT_APP: app,
    BUILT_GALLERY: gallery,
    BUILT_SANDBOX: sandbox,
    BUILT_SHELL_TESTS: shellTests,
  })
}
