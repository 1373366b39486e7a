/*
 * Lists the codes and labels of two choice fields, each under the path of its field.
 */
import { words, type Words } from '../values'

/**
 * The tool resources in on-site.ts use TOOL, METER and EQUIPMENT as their type, so a renamed code
 * must change there too.
 */
export const toolTypes: Record<string, Words> = {
  TOOL: words('工具', 'Tool'),
  METER: words('仪表', 'Instrument'),
  VEHICLE: words('车辆', 'Vehicle'),
  EQUIPMENT: words('设备', 'Equipment'),
}

export const reportTypes: Record<string, Words> = {
  WAIT: words('等待备件', 'Waiting for parts'),
  WEATHER: words('天气原因', 'Weather'),
  ACCESS: words('无法进场', 'No access'),
}

export const choices = {
  'tova_workorders/tova_toolentry/tool_type': toolTypes,
  'tova_abnormal_rpt//tova_types': reportTypes,
}
