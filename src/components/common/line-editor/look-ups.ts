/* Forms of the server that lines of several kinds choose from. */

export const unitPicker = {
  hostFormId: 'bd_measureunits',
  hostSelect: ['id', 'name', 'number', 'precision', 'precisionaccount'],
  searchFilters: ['name', 'number'],
  descKey: 'number',
}

/**
 * `descKey` stands in both `hostSelect` and `searchFilters`, as it does for units. `number` is
 * selected here but not searched, so the filters cover only name and description.
 */
export const servicePicker = {
  hostFormId: 'tova_request_service',
  hostSelect: [
    'id',
    'name',
    'number',
    'tova_description',
    'tova_uom.id',
    'tova_uom.name',
    'tova_uom.precision',
    'tova_uom.precisionaccount',
    'tova_wo_cost_type.id',
    'tova_price',
  ],
  searchFilters: ['name', 'tova_description'],
  descKey: 'tova_description',
}
