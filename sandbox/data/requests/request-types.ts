/*
 * Holds what sets the three types of request apart: the switches that each carries and the extra
 * fields that faults have. Both tables are keyed by the ids made here, which are also the keys of
 * the form's rules, so a type is told by its id and not by its name.
 */
import { text } from '../texts'
import { id } from '../values'

/** The switches of a type of request, under the names in which a request's record carries them. */
interface RequestRules {
  needAcceptFlag: boolean
  reassignmentCode: 'DIRECT' | 'WORKFIOW' | ''
  outsourceFlag: boolean
  customerConfig: 'REQUIRED' | 'NOT_REQUIRED' | 'INVISIBLE'
  shutdownTimeCtl: 'REQUIRED' | 'NOT_REQUIRED' | 'INVISIBLE'
}

/**
 * The numbers 1, 2 and 3 are also what the rows of the seeded requests give as their type, so they
 * must stay in step.
 */
export const [faultType, serviceType, moveType] = [id('requestTypes', 1), id('requestTypes', 2), id('requestTypes', 3)]

/**
 * The type promises rules for any string, but an unknown id yields undefined. Spreading that, as
 * requestFormRules does, adds nothing and raises no error.
 */
export const requestRules: Record<string, RequestRules> = {
  [faultType]: {
    needAcceptFlag: true,
    reassignmentCode: 'DIRECT',
    outsourceFlag: true,
    customerConfig: 'NOT_REQUIRED',
    shutdownTimeCtl: 'NOT_REQUIRED',
  },
  [serviceType]: {
    needAcceptFlag: false,
    reassignmentCode: 'WORKFIOW',
    outsourceFlag: true,
    customerConfig: 'NOT_REQUIRED',
    shutdownTimeCtl: 'INVISIBLE',
  },
  [moveType]: {
    needAcceptFlag: false,
    reassignmentCode: '',
    outsourceFlag: false,
    customerConfig: 'INVISIBLE',
    shutdownTimeCtl: 'NOT_REQUIRED',
  },
}

/**
 * A field with values becomes a LIST, one without becomes TEXT with an empty list. The ids of the
 * values are their places, "1" for the first, so a new value belongs at the end or the later ones
 * change their ids.
 */
const field = (fieldLogo: string, fieldLabel: string, values: string[] = []) => ({
  fieldLogo,
  fieldLabel,
  fieldName: fieldLabel,
  fieldValueType: values.length ? 'LIST' : 'TEXT',
  fieldRowValueList: values.map((lineName, n) => ({ id: String(n + 1), lineName })),
  fieldDefault: '',
  tips: '',
  fieldVisible: 'Visible',
  fieldRequired: 'Optional',
  fieldEditable: true,
  fieldsAvailable: '2,3',
})

/** The fields that the company has added to its requests, by type. Their values stand in a request's `more`. */
export const requestFields: Record<string, ReturnType<typeof field>[] | undefined> = {
  [faultType]: [
    field('tova_ext_shift', text('报修班次', 'Shift that reports it'), [
      text('早班', 'Early shift'),
      text('中班', 'Late shift'),
      text('夜班', 'Night shift'),
    ]),
    field('tova_ext_effect', text('对生产的影响', 'Effect on production')),
  ],
}
