import { computed, reactive, shallowRef } from 'vue'
import { useChosenRows } from '@/components/common/chosen/useChosenRows'
import { useDrillDown, type DrillDown } from '@/components/common/drill-down/useDrillDown'
import { zonedNow } from '@/core/times'
import {
  centreAlone,
  chainsOf,
  isChoosable,
  isListed,
  isOpenable,
  listsPeople,
  selectionKey,
  type CenterPeopleSelection,
  type CenterTreeNode,
  type WorkCenterNode,
} from '@/domain/people/centres'
import { slashed } from '@/domain/server-time'
import { createTurns } from '@/domain/turns'
import { loadPeople, loadTopLevel, searchCentres, type CentreOptions, type TopLevel } from './centre-loading'

export interface CentreTreeOptions extends CentreOptions {
  /** The name of the top level. */
  siteName?: string | null
  multiFlag?: boolean
}

type Drill = DrillDown<CenterTreeNode>

const nothing: TopLevel = { centres: [], allSiteString: '' }

/** The centres of one opening of the people picker: the way down, the way down from a search, and who is chosen. */
export const useCentreTree = (options: Readonly<CentreTreeOptions>) => {
  const top = shallowRef(nothing)
  const chosen = useChosenRows(selectionKey, { multiple: () => !!options.multiFlag })
  let openedAt = ''
  const openings = createTurns()

  const listed = (centres: readonly WorkCenterNode[]) => centres.filter((centre) => isListed(centre, options))

  /** A centre that turns out to hold less than it has claimed stops offering it. */
  const loadLevel = async (centre: WorkCenterNode) => {
    const people = await loadPeople(options, centre)
    centre.hasSubWorkCenter = centre.children.length > 0
    if (listsPeople(options)) centre.hasWorkCenterPeople = people.length > 0
    return [...listed(centre.children), ...people]
  }

  const drillFrom = (loadTop: () => Promise<CenterTreeNode[]>) =>
    useDrillDown<CenterTreeNode>({
      keyOf: (node) => (node.nodeType === 'people' ? node.workCenterPeopleId : `centre ${node.workCenterId}`),
      nameOf: (node) => node.workCenterName ?? '',
      rootName: () => options.siteName || '所有人员',
      iconOf: () => 'icon-account-group',
      opens: (node) => node.nodeType === 'workCenter' && isOpenable(node, options),
      load: (parent) => (parent?.nodeType === 'workCenter' ? loadLevel(parent) : loadTop()),
    })

  const drill = drillFrom(async () => {
    const isLatest = openings.join()
    const came = reactive(await loadTopLevel(options))
    if (isLatest()) top.value = came
    return listed(came.centres)
  })

  let asked: { keyword: string; within?: string; before: readonly CenterTreeNode[] }
  const found = drillFrom(async () => {
    const { keyword, within, before } = asked
    const { centres, people } = await searchCentres(options, top.value, keyword, within)
    if (!centres.length && !listsPeople(options)) return [...before]
    return [...listed(reactive(centres)), ...people]
  })

  const choose = (choice: CenterPeopleSelection) => {
    if (!choice.presentFlag) chosen.toggle({ ...choice, selected: true, startTime: openedAt, endTime: '' })
  }

  const choosesCentres = () => !options.multiFlag && !!options.centerEnable

  /** The choice follows the user up: to the centre that he is back in, or to nothing. */
  const steppedBack = ({ level: { parent } }: Drill) => {
    if (!choosesCentres()) return
    chosen.reset()
    if (parent?.nodeType === 'workCenter' && isChoosable(parent, options)) choose(centreAlone(parent))
  }

  const backTo = (way: Drill, depth: number) => {
    way.backTo(depth)
    steppedBack(way)
  }

  /** Chooses a centre where that may be, and opens it where it holds anything. A tree leaves a chosen one chosen. */
  const enter = async (way: Drill, centre: WorkCenterNode, depth = way.depth, inTree = false) => {
    if (way.isOpen(centre, depth)) return backTo(way, depth)
    way.backTo(depth)
    const alone = centreAlone(centre)
    if (choosesCentres() && isChoosable(centre, options) && !(inTree && chosen.has(alone))) choose(alone)
    if (!isOpenable(centre, options)) return
    if (listsPeople(options) || centre.children.length) await way.open(centre, depth)
    else centre.hasSubWorkCenter = false
  }

  const chains = computed(() => chainsOf(top.value.centres).filter((chain) => isListed(chain.at(-1)!, options)))

  return {
    drill,
    found,
    chosen,
    choose,
    enter,
    backTo,
    steppedBack,
    mapCenters: computed(() => chains.value.map((chain) => chain.at(-1)!).filter((each) => each.mapLocations?.mapLat)),
    /** There is no choice at the top, so the picker begins inside its only centre. */
    hasOneTop: computed(() => top.value.centres.length === 1),

    async begin() {
      const isLatest = openings.begin()
      openedAt = zonedNow().format(slashed.minute)
      top.value = nothing
      chosen.reset()
      await drill.start()
      const [only, other] = top.value.centres
      if (isLatest() && only && !other && !drill.depth) await enter(drill, only)
    },

    /** `anew` forgets the results on show, which a search for centres alone keeps when it finds none. */
    search(keyword: string, inLevel: boolean, anew: boolean) {
      const within = inLevel ? (drill.level.parent?.workCenterId ?? undefined) : undefined
      asked = { keyword, within, before: anew ? [] : found.path[0]!.rows }
      return found.start()
    },

    /** Opens the whole way down to a centre. */
    async retrace({ workCenterId }: WorkCenterNode) {
      backTo(drill, 0)
      const chain = chains.value.find((each) => each.at(-1)!.workCenterId === workCenterId) ?? []
      for (const [depth, centre] of chain.entries()) if (drill.depth === depth) await enter(drill, centre)
    },
  }
}
