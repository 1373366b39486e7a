/*
 * Builds the reactive state of one material form and provides it to the components below the one
 * that creates it. A type, whether chosen by the user or the single one on offer, first passes
 * through loadType, which gathers everything it needs, and then through apply, which switches the
 * rules over in one go. Lines are held here and edited by useLineActions, which reads the current
 * rules through a getter. load has to run before chooseType, because loadType reads the storerooms
 * that load has stored.
 */
import { computed, inject, provide, reactive, ref, shallowRef, type InjectionKey } from 'vue'
import { usePrompt } from '@/components/common/popups/usePrompt'
import { commonApi, type DropDownOption } from '@/core/base-data'
import { told } from '@/core/http'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { guid } from '@/core/utils'
import { reading } from '@/core/writes'
import { hasId } from '@/domain/ids'
import { lineKinds, newLine, type FormRules, type FormTask, type MaterialLine } from '@/domain/materials/form-line'
import { isIncomplete } from '@/domain/materials/line-rules'
import {
  linesMayStay,
  typeRules,
  workCentreStorerooms,
  type TypeRules,
  type WoMaterialType,
} from '@/domain/materials/material-types'
import type { StoreroomRow } from '@/domain/stock/records'
import { choiceService } from '@/services/lists/choices'
import { getAssetBomDetailOne } from '@/services/materials/bom'
import { getMaterialTypes, getReturnType, getTypeFields } from '@/services/materials/material-form'
import { loadChildNodes, structureRoot, type AssetTreeNode } from '@/store/materials/asset-structure'
import { loadCarriedStorerooms } from '@/store/stock/storerooms'
import { useLineActions } from './useLineActions'

interface FormSetting {
  issuing: boolean
  returnSwitch: boolean
  task: FormTask
  briefLines?: boolean
  /** Where it is left out, the asset's bill of materials decides. */
  showConnectConfig?: boolean
}

/** The types of a material form, the one that holds, and the lines under it. */
export const createMaterialForm = (setting: () => FormSetting) => {
  const { ask } = usePrompt()
  const user = session.user()
  // Read once when the form is created, so newInv and the loading steps don't follow a later
  // change of the setting.
  const { briefLines } = setting()
  const newInv = !!user?.newInv && !briefLines

  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const types = shallowRef<WoMaterialType[]>([])
  const showConnectConfig = shallowRef(false)
  /** The type chosen last. It stays while the user chooses again: its lines are hidden then, not gone. */
  const applied = shallowRef<TypeRules>()
  const typeActive = shallowRef(false)
  const lines = ref<MaterialLine[]>([])
  let onhandInvList: StoreroomRow[] = []

  /** What only rework lines choose from. */
  const reworkChoices = reactive({
    snRules: [] as DropDownOption[],
    professionalClasses: [] as { id: string; name: string }[],
    handlings: [] as DropDownOption[],
    /** The parts of the task's asset that have no parts of their own. */
    removable: [] as AssetTreeNode[],
  })

  // Undefined until a type has been applied. The setting is spread last, so a showConnectConfig
  // that the caller gives wins over the one found by load.
  const rules = computed<FormRules | undefined>(
    () => applied.value && { ...applied.value, newInv, showConnectConfig: showConnectConfig.value, ...setting() },
  )

  // Choices that the type has no use for resolve to an empty value without a request. A failure to
  // load the professional classes is told and leaves that list empty, while a failure of another
  // request rejects the whole load.
  const loadReworkChoices = async ({ textFlag, followsStructure, rpAssetHandleConfig: codes }: TypeRules) => {
    const { issuing, task } = setting()
    const inStructure = newInv && followsStructure
    const handlingField = issuing ? 'tova_rp_asset_handle' : 'tova_r_rp_asset_hd'
    const [snRules, classes, handlings, parts] = await Promise.all([
      textFlag ? commonApi.getDownListDefault('tova_rework_parts', 'tova_sns', 'tova_sn_rules') : [],
      textFlag ? choiceService.getMgmtByUser().catch(told) : undefined,
      inStructure && codes.length > 1 ? commonApi.getDownListDefault('tova_wo_material_types', '', handlingField) : [],
      inStructure && !issuing && hasId(task.woopAssetId) ? loadChildNodes(structureRoot(task)) : [],
    ])
    // The handlings follow the order of the type's codes, not that of the server: codes B, A
    // against options A, B, C give B, A. With a single code no options were asked for, so the list
    // is empty.
    return {
      snRules,
      professionalClasses: classes?.data ?? [],
      handlings: codes.flatMap((code) => handlings.filter(({ value }) => value === code)),
      removable: parts.filter(({ hasChildren }) => !hasChildren),
    }
  }

  /** All that a type needs is there before anything of the form changes. */
  const loadType = async (chosen: WoMaterialType) => {
    // Brief lines know no exchange: they take a part back by their switch.
    const type = briefLines ? { ...chosen, tova_input_return_ctl: '', 'tova_return_type.id': '' } : chosen
    const linkedId = type['tova_return_type.id']
    // The fields are indispensable, so their failure rejects; a linked return type that can't be
    // loaded is told and the type is worked out without it.
    const [fields, linkedType] = await Promise.all([
      getTypeFields(type.id),
      hasId(linkedId) ? getReturnType(linkedId).catch(told) : undefined,
    ])
    const storerooms = { userWarehouseIds: workCentreStorerooms(user?.workcenters), onhandInvList }
    const next = typeRules(type, setting().issuing, storerooms, { fields, linkedType })
    // For a type that is not rework, or with brief lines, choices is false.
    return { next, choices: next.source === 'REWORK' && !briefLines && (await loadReworkChoices(next)) }
  }

  // Object.assign ignores a false choices, so the former rework choices then simply stay. The
  // rules are set before typeActive, so an active type has rules behind it.
  const apply = ({ next, choices }: Awaited<ReturnType<typeof loadType>>) => {
    Object.assign(reworkChoices, choices)
    applied.value = next
    typeActive.value = true
  }

  const chooseType = async (type: WoMaterialType) => {
    const loaded = await reading(() => loadType(type), '数据加载中').catch(told)
    if (!loaded) return
    // Compared with the type applied last, even after clearType, because the hidden lines were
    // made under its rules.
    if (!linesMayStay(applied.value, loaded.next, setting().issuing, lines.value.length)) {
      const title = '物料来源控制策略将变化，需要重新选择物料'
      // Refusing leaves the applied type, its lines and typeActive as they were.
      if (!(await ask({ topicon: 'alert', title, confirmText: t('LBL_CONFIRM'), cancelText: t('LBL_CANCEL') }))) return
      lines.value = []
    }
    // Comes after the old lines are emptied, so they never meet the new rules.
    apply(loaded)
  }

  /** A single type applies by itself. */
  const load = async () => {
    const { issuing, task, showConnectConfig: settled } = setting()
    state.value = 'loading'
    try {
      // The bill of materials is asked for only when the setting leaves showConnectConfig open,
      // newInv is off and the task has an asset; otherwise the result is undefined and the flag
      // below becomes false.
      const [offered, carried, bom] = await Promise.all([
        getMaterialTypes(issuing ? 'INPUT' : 'RETURN'),
        loadCarriedStorerooms(),
        !newInv && settled === undefined && hasId(task.woopAssetId)
          ? getAssetBomDetailOne({ assetId: task.woopAssetId })
          : undefined,
      ])
      types.value = offered
      // Has to be stored before the single type is loaded below, since loadType passes these
      // storerooms on to typeRules.
      onhandInvList = carried
      showConnectConfig.value = !!bom?.data?.assetBomLineList?.length
      // Awaited inside the try, so a failure here marks the form as failed, and it is not ready
      // before its only type is in force.
      if (offered.length === 1) apply(await loadType(offered[0]!))
      state.value = 'ready'
    } catch (failure) {
      state.value = 'failed'
      told(failure)
    }
  }

  // push returns the new length, so with two lines present it gives 3 and the new line is read
  // back at index 2. Reading it from lines.value yields the reactive proxy; edits made on the raw
  // object would not update the view. Needs an applied type, as newLine takes the rules.
  const addLine = (itemType: MaterialLine['itemType'] = lineKinds.stock) =>
    lines.value[lines.value.push(newLine(guid(), itemType, rules.value!)) - 1]!

  // reactive unwraps the refs, so users of the form read form.rules and form.lines without .value.
  const form = reactive({
    state,
    types,
    typeActive,
    rules,
    lines,
    reworkChoices,
    addBtnDisabled: computed(() => lines.value.some((line) => isIncomplete(line, rules.value!))),
    load,
    chooseType,
    // Leaves the applied type and the lines alone, so choosing a compatible type brings the lines
    // back.
    clearType: () => void (typeActive.value = false),
    addLine,
    deleteLine: (key: string) => void (lines.value = lines.value.filter((line) => line.key !== key)),
    ...useLineActions({ rules: () => rules.value!, addLine, removable: () => reworkChoices.removable }),
  })
  // provide works only during setup, so createMaterialForm has to be called there, before any
  // await.
  provide(formKey, form)
  return form
}

export type MaterialForm = ReturnType<typeof createMaterialForm>

const formKey: InjectionKey<unknown> = Symbol('material form')

/** The form that the asking rows stand in. They show only while it has rules. */
export const useMaterialForm = () => inject(formKey) as MaterialForm & { rules: FormRules }

/** The form for what shows before a type is chosen, too. */
export const useUntypedForm = () => inject(formKey) as MaterialForm
