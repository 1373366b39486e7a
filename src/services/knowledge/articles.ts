import { http } from '@/core/http'
import { postFileLogFetch } from '../capture/attachment-service'

/** A file that hangs on an article. */
export interface ArticleFile {
  name: string
  url: string
}

export const knowledgeService = {
  /** The whole knowledge base at once. */
  getkbarticalTree: <Group>() => http.get<Group[] | null>('/kapi/app/tova_maint_pf/getkbarticalTree'),

  postFileLogFetch: (pkId: string) => postFileLogFetch<ArticleFile>('tova_kbartical', pkId, 'tova_attachmentpanelap'),
}
