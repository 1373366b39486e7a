/*
 * Tells a form how faults of an asset can be described: the levels of its failure set, the choices
 * below a chosen node, and the templates with their rules. The relation and the templates go by
 * the asset's number, found from its id; the choices go by set and parent, one level per call.
 */
import type { Data } from '../../data'
import { failureSetFor } from '../../data/faults/faults'
import type { CollectionNode } from '../../data/faults/templates'
import type { Language } from '../../data/values'
import { get } from '../../operation'

const area = 'tova_maint_pf'

/**
 * An unknown or missing asset gives '' instead of a refusal, so the callers go on with a number
 * that names no asset.
 */
const assetNumber = ({ assets }: Data, assetId?: string) => assets.find(({ id }) => id === assetId)?.number ?? ''

/**
 * Ids are made from positions, counted from 1, with the parent's id in front: the third node below
 * the second is '23'. Reordering a template therefore changes its ids. A node with nothing below
 * gets an empty children list, which ends the descent.
 */
const tree = (nodes: CollectionNode[], language: Language, above = ''): object[] =>
  nodes.map(({ name, below }, n) => ({
    id: `${above}${n + 1}`,
    value: name[language],
    children: tree(below, language, `${above}${n + 1}`),
  }))

/** What can be said about the faults of an object. */
export const operations = [
  get(area, 'getFailureSetRelation', ['locationId', 'assetId', 'siteIds'], ({ data, sent, user: { language } }) => {
    const set = failureSetFor(data.failureSets, assetNumber(data, sent.assetId))
    // No set is a normal answer, given as an empty list.
    if (!set) return []
    const failureStructuresDTOList = set.levels.map(({ id, number, name, type, closed, changeable, defaults }) => ({
      id,
      number,
      type,
      name: name[language],
      noAutoIncrease: closed,
      allowModifica: changeable,
      defaultSet: defaults.map((text) => ({ message: text[language], rate: 1 })),
    }))
    return [{ failureRelationId: set.id, failureStructuresDTOList }]
  }),

  get(
    area,
    'getFailureSetTree',
    ['locationId', 'assetId', 'failureSetId', 'parentFailureSetId'],
    ({ data, sent, user }) =>
      data.failureNodes
        .filter(({ setId, parentId }) => setId === sent.failureSetId && parentId === (sent.parentFailureSetId ?? '0'))
        .map(({ id, name, rate }) => ({ failureSetId: id, failureSetContent: name[user.language], rate })),
  ),

  get(area, 'getFailureCollectTree', ['locationId', 'assetsId', 'siteId'], ({ data, sent, user: { language } }) =>
    data.faultTemplates
      .filter(({ assetNumbers }) => assetNumbers.includes(assetNumber(data, sent.assetsId)))
      .map(({ fields, rules }) => ({
        collection: fields.map(({ code, name, type, level, values }) => ({
          code,
          type,
          name: name[language],
          failureStructuresNumber: level,
          ...(type === 'TREE' && { treeValue: tree(values, language) }),
          ...(type === 'CHOOSE' && {
            values: values.map((option, n) => ({ id: String(n + 1), values: option.name[language] })),
          }),
        })),
        effectiveFules: rules.map(({ level, value, codes, required, options }) => ({
          rule: JSON.stringify([{ var: level, condition: '=', value: value[language] }]),
          hideFields: codes,
          requireds: required ? ['yes'] : [],
          valueSelections: options.map((n) => ({ lineNo: String(n) })),
        })),
      })),
  ),
]
