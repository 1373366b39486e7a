/** The sections of a lead and of an opportunity. */
export const prospectTabs = [
  { id: 'basic', name: '基本' },
  { id: 'products', name: '产品服务' },
  { id: 'contacts', name: '联系人' },
  { id: 'team', name: '销售团队' },
  { id: 'followUps', name: '跟进任务' },
] as const
