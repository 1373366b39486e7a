/*
 * Serves the knowledge base as a tree of groups with their articles, and as the list of articles
 * about one asset. Both go through article, so an article looks the same in either place.
 */
import { byId } from '../../data'
import type { Article, ArticleGroup } from '../../data/knowledge/articles'
import { inLanguage } from '../../data/texts'
import { get, post, type Call } from '../../operation'

const article = (
  { data, user, origin, centre }: Call,
  { id, groupId, name, creator, createtime, readercount, body, assets }: Article,
) => {
  // The board is read from the topmost group, so the climb goes on until a parentId of '0'. It
  // relies on the groups forming no circle.
  let group = byId(data.articleGroups, groupId)
  while (group.parentId !== '0') group = byId(data.articleGroups, group.parentId)
  return {
    id,
    name,
    boardName: group.board,
    creator,
    createtime,
    readercount,
    contentTag: inLanguage(body, user.language).replaceAll(
      'src="/attachment/',
      `src="${origin}${centre.path}/attachment/`,
    ),
    rangeList: data.assets
      .filter(({ number }) => assets.includes(number))
      .map((asset) => ({ id: asset.id, assetId: asset.id, assetName: asset.name[user.language], locationId: '0' })),
  }
}

/**
 * Calls itself for the groups below, down to those without children. The declared return type is
 * needed because TypeScript cannot infer one from a function that refers to itself.
 */
const tree = (call: Call, { id, name, board, createtime }: ArticleGroup): object => ({
  groupId: id,
  groupName: name[call.user.language],
  kbboard: board,
  createtime,
  kbarticalGroups: call.data.articleGroups.filter(({ parentId }) => parentId === id).map((group) => tree(call, group)),
  kbarticals: call.data.articles.filter(({ groupId }) => groupId === id).map((each) => article(call, each)),
})

/** The knowledge base, whole. */
export const operations = [
  get('tova_maint_pf', 'getkbarticalTree', [], (call) =>
    call.data.articleGroups.filter(({ parentId }) => parentId === '0').map((group) => tree(call, group)),
  ),

  post('tova_maint_pf', 'postKbArticlePage', (call) => {
    const asset = call.data.assets.find(({ id }) => id === call.sent.assetId)
    // An unknown asset makes the condition falsy for each article, which gives an empty list and a
    // total of 0.
    const about = call.data.articles.filter(({ assets }) => asset && assets.includes(asset.number))
    return { data: about.map((each) => article(call, each)), totalSize: about.length }
  }),
]
