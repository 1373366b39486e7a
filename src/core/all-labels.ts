/*
 * Registers the whole label table as soon as it is imported.
 */
import { addLabels } from './labels'
import table from './labels.tsv?raw'

addLabels(table)
