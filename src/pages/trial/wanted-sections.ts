import type { Component } from 'vue'

const wanted = new URLSearchParams(location.search).get('trial')

/** Each file in sections/ is one family; `/?trial=Bars,Lines` shows just those. They come before their page opens. */
export const sections = await Promise.all(
  Object.entries(import.meta.glob<Component>('./sections/*.vue', { import: 'default' }))
    .map(([file, load]) => ({ name: /([^/]+)\.vue$/.exec(file)![1]!, load }))
    .filter(({ name }) => !wanted || wanted.split(',').includes(name))
    .map(async ({ name, load }) => ({ name, component: await load() })),
)
