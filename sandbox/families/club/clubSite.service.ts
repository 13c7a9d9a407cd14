import type { Service } from '../../app'
import type { Call } from '../../routes'

const PATH = '/sandbox/club'

/** Where a gamer joins or founds a club: the partner's own web site, on the host that the request went to. */
export const clubSite = (header: Call<unknown>['header']) => `http://${header('host')}${PATH}`

const site: Service = app => {
  app.get(PATH, c =>
    c.html(
      '<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">' +
        '<title>Dorwane俱乐部</title><style>body{padding:1.5em;font:16px/1.7 sans-serif;color:#242424}</style>' +
        '<h2>Dorwane俱乐部</h2><p>在Dorwane App中加入喜欢的俱乐部，或者创建自己的俱乐部。</p>' +
        '<p>成为创始人后，回到Veltorix绑定Dorwane账号，就能发布俱乐部宣言。</p>',
    ),
  )
}

export default site
