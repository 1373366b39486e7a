import portrait from './portrait.svg'

/** The page has no server behind it: this is all that it shows. Likelihoods are in per cent. */
export const solutionList = [
  { id: 1, value: '96.7', title: '主轴轴承润滑不足导致温升，清洗轴承并补充润滑脂' },
  { id: 2, value: '78.2', title: '主轴皮带松弛导致打滑，调整张紧力或更换皮带' },
  { id: 3, value: '54.5', title: '冷却回路堵塞导致过热，清理过滤器并更换冷却液' },
  { id: 4, value: '31.8', title: '编码器接头松动导致转速波动，紧固并检查屏蔽层' },
  { id: 5, value: '12.4', title: '刀具磨损导致负载升高，换刀并核对切削参数' },
]

export const materialList = [
  { id: 1, value: '93.1', title: '润滑脂', model: 'EP-2', materialNum: 'M-2001', number: '0.5', unit: '千克' },
  { id: 2, value: '81.6', title: '深沟球轴承', model: '6309-2RS', materialNum: 'M-1001', number: '2', unit: '个' },
  { id: 3, value: '60.3', title: '三角带', model: '', materialNum: 'M-1007', number: '3', unit: '根' },
  { id: 4, value: '42.9', title: '轴封', model: 'TC-45', materialNum: 'M-1006', number: '2', unit: '个' },
  { id: 5, value: '18.0', title: '滤芯', model: '', materialNum: 'M-2004', number: '1', unit: '个' },
]

export const servicemanList = ['李伟', '赵强', '王芳', '刘洋', '黄涛'].map((name, at) => ({
  id: at + 1,
  name,
  headerIcon: name[0],
  headerUrl: at % 2 ? '' : portrait,
}))

/** A reading for each of the twelve hours before the fault, in per cent of the picture's height. */
export const signals = [
  { name: '主轴倍率', readings: [70, 70, 70, 84, 84, 84, 84, 70, 70, 56, 56, 28, 28] },
  { name: '进给倍率', readings: [60, 60, 75, 75, 75, 60, 60, 60, 45, 45, 45, 30, 10] },
  { name: '主轴转速', readings: [66, 68, 67, 80, 79, 81, 76, 70, 58, 64, 44, 36, 8] },
  { name: '主轴负载', readings: [30, 33, 31, 38, 42, 40, 49, 55, 61, 58, 74, 85, 94] },
  { name: '当前轴实际进给速度', readings: [52, 55, 68, 70, 66, 54, 56, 50, 41, 44, 35, 22, 6] },
]
