import { http } from '@/core/http'

/** A file that hangs on an article. */
export interface ArticleFile {
  name: string
  url: string
}

export const knowledgeService = {
  /** The whole knowledge base at once. */
  getkbarticalTree: <Group>() => http.get<Group[] | null>('/kapi/app/tova_maint_pf/getkbarticalTree'),

  postFileLogFetch: (pkId: string) =>
    http.post<ArticleFile[] | null>('/kapi/app/tova_base_data/postFileLogFetch', {
      formMark: 'tova_kbartical',
      pkId,
      attachKey: 'tova_attachmentpanelap',
    }),
}
