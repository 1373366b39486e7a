/*
 * Gives the sender's name to show, with a fixed label for `sys`.
 */
import type { MessageRecord } from '@/services/home/messages'

export const senderOf = ({ sendername }: MessageRecord) => (sendername === 'sys' ? '系统发送' : sendername)
