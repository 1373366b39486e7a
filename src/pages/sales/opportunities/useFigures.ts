import { reactive, type Ref } from 'vue'
import { hasId } from '@/domain/ids'
import { focusOf, inStage, type Importance, type Opportunity, type Stage } from '@/domain/sales/opportunity'
import { loadChoices, type Choices, type Extent } from '@/services/sales/choices'
import { salesService } from '@/services/sales/sales'

const lists = ['credibilities', 'relations', 'importances', 'purchaseWays', 'currencies'] as const

/** What the form and the update of the progress share: the lists of the figures, and what stage and importance demand. */
export const useFigures = (form: Ref<Opportunity>) => {
  const figures = reactive({
    choices: { credibilities: [], relations: [], importances: [], purchaseWays: [], currencies: [] } as Choices<
      (typeof lists)[number]
    >,
    amountRequired: false,
    /** The importance has locked the switch "重点跟进". */
    focusLocked: false,

    async loadLists(extent: Extent) {
      figures.choices = await loadChoices(extent, lists)
      figures.focusLocked = !!figures.choices.importances.find(({ id }) => id === form.value.importanceId)
        ?.tova_lock_impt
    },

    /** The record doesn't tell whether its stage demands an amount. */
    async loadStage() {
      const { typeId, salesStageId } = form.value
      if (!hasId(typeId) || !hasId(salesStageId)) return
      const { data } = await salesService.GetOppoStage(typeId)
      figures.amountRequired = !!data?.find(({ id }) => id === salesStageId)?.amountRequired
    },

    setStage(stage: Stage) {
      Object.assign(form.value, inStage(stage))
      figures.amountRequired = !!stage.amountRequired
    },

    setImportance(level: Importance) {
      const { focusFollow, locked } = focusOf(level)
      form.value.focusFollow = focusFollow
      figures.focusLocked = locked
    },
  })
  return figures
}

export type Figures = ReturnType<typeof useFigures>
