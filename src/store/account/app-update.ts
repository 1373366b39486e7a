import { shallowReactive } from 'vue'
import { AppCode, installedVersion, packageFormat, packageLocation, versionService } from '@/core/build'
import type { ResponseEnvelope } from '@/core/envelope'
import { hasFailed } from '@/core/http'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { packToast } from '@/core/toast'
import type { CurrentUserInfo } from '@/core/user'
import {
  isForced,
  offerOf,
  ownOfferOf,
  versionIn,
  versionStep,
  type AppVersionRecord,
  type UpdateInfo,
  type UpdateRun,
} from '@/domain/account/app-update'
import { system } from '@/runtime/device/system'
import { update } from '@/runtime/device/update'
import { showModal } from '@/runtime/dialogs'
import { bodyOf } from '@/services/account/login-server'
import { getAppLastVersion } from '@/services/account/version-service'
import { updateDialogs } from './update-dialogs'

type VersionAnswer = ResponseEnvelope<AppVersionRecord | null>

/** The browser takes its own machine for as safe as https. */
const ownMachine = ['localhost', '127.0.0.1', '[::1]']
const usesSandbox = versionService.startsWith('/')
const ofThisServer = (path: string) => new URL(path, location.href).href

/** Versions and packages come over verified connections only. A build that names no service has the sandbox instead. */
const isProtected = (address: string) => {
  const { protocol, hostname, origin } = new URL(address)
  return protocol === 'https:' || (usesSandbox && ownMachine.includes(hostname) && origin === location.origin)
}

const newestVersion = async () => {
  if (!isProtected(ofThisServer(versionService))) return undefined
  const answer = await getAppLastVersion().catch(() => undefined)
  return answer && bodyOf<VersionAnswer>(answer)
}

const packageOf = (version: string) =>
  ofThisServer(`${packageLocation}${AppCode}/${encodeURIComponent(version.toLowerCase())}${packageFormat}`)

/** "none": the app is up to date; undefined: there is nothing to say. */
const findOffer = (newest: AppVersionRecord, user: CurrentUserInfo): UpdateInfo | 'none' | undefined => {
  const hasOwn = user.updateFlag === 'UPDATING_STOP'
  if (hasOwn && system.platform() !== 'android') return undefined
  const version = versionIn(hasOwn ? user.version : newest.versionNumber)
  if (!version) return undefined
  const step = versionStep(version, installedVersion)
  if (!step) return 'none'
  // A release of his own needs its installer.
  if (hasOwn && step === 'release' && !user.standardUrl) return undefined
  return hasOwn ? ownOfferOf(newest, user, step, packageOf(user.version ?? '')) : offerOf(newest, step)
}

const ask = (info: UpdateInfo, forced: boolean) =>
  new Promise<boolean>((resolve) => {
    updateDialogs.prompt?.answer(false)
    updateDialogs.prompt = {
      info,
      forced,
      answer: (accepted) => {
        updateDialogs.prompt = undefined
        resolve(accepted)
      },
    }
  })

/** Redrawing the bar at every part of a large file would only cost time. */
const percentStep = 2

let running: UpdateRun | undefined

const close = () => (updateDialogs.run = undefined)

/** The package under way; who sends the dialog away finds it again at the next offer. */
const downloadAndInstall = async ({ downloadUrl, appstoreUrl, forceUpdate }: UpdateInfo) => {
  if (running) {
    updateDialogs.run = running
    return
  }
  const abort = new AbortController()
  const cancel = () => {
    close()
    abort.abort()
    packToast({ title: '已取消下载' })
  }
  const run: UpdateRun = shallowReactive({
    text: '正在为您更新，请耐心等待',
    tip: '准备下载...',
    percent: 0,
    buttons: forceUpdate
      ? []
      : [
          { text: '取消下载', tap: cancel },
          { text: '后台下载', tap: close },
        ],
  })
  const end = (text: string, tap: () => void) => Object.assign(run, { text, tip: '', buttons: [{ text: '关闭', tap }] })

  const showReceived = (received: number, total: number) => {
    if (!received) run.tip = '开始下载...'
    const percent = total ? Math.min(100, Math.floor((received * 100) / total)) : 0
    if (percent < run.percent + percentStep) return
    run.percent = percent
    run.tip = `已下载${percent}%`
  }

  updateDialogs.run = running = run
  try {
    const file = await update
      .fetchPackage(downloadUrl, {
        // Packed on the way, a file's length would not be the one that the server tells.
        headers: { 'accept-encoding': ' ' },
        accept: isProtected,
        signal: abort.signal,
        onReceived: showReceived,
      })
      .catch(() => undefined)
    if (!file) {
      end('文件下载失败...', close)
      return
    }
    Object.assign(run, { percent: 100, tip: '正在安装文件...', buttons: [] })
    await file.install()
    end('应用资源更新完成！', update.restart)
  } catch {
    if (updateDialogs.run === run) close()
    await showModal({ content: '更新失败，请下载最新安装包进行更新', showCancel: false })
    update.openAddress(appstoreUrl)
  } finally {
    running = undefined
  }
}

/**
 * Asks for the newest version and offers it, when it is newer. Nobody waits for it. `manual`: the user has asked and
 * also learns that there is nothing new, or that no answer came.
 */
export const checkAppUpdate = async (manual = false) => {
  const user = session.user()
  if (!user) return
  const answer = await newestVersion()
  if (!answer?.success || hasFailed(answer)) {
    if (manual) packToast({ title: answer?.message || t('LBL_SETUP_SERVER_CONNECTION_ERROR'), icon: 'error' })
    return
  }
  const info = findOffer(answer.data ?? {}, user)
  if (info === 'none' && manual) packToast({ title: t('LBL_MAIN_UPDATE_NONEED') })
  if (!info || info === 'none' || !(await ask(info, isForced(user, info)))) return
  if (info.updateType === 'HOT_UPDATE') await downloadAndInstall(info)
  else update.openAddress(info.downloadUrl)
}
