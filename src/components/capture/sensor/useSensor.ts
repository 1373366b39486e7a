/*
 * Finds a Bluetooth sensor, connects to it, sends it commands and turns its frames into readings.
 * A search must come first, since it opens the client that connect uses; connect then finds the
 * line for commands and readings, without which write does nothing. Every wait may be overtaken by
 * a disconnect or another choice, so the steps after it first check deviceId, line or writeText.
 * All ways of ending a connection go through forget, which clears this state.
 */
import type { BleDevice, BleService } from '@capacitor-community/bluetooth-le'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { sensorServices } from '@/core/build'
import { networkText } from '@/core/http'
import { inLanguage } from '@/core/labels'
import { packToast } from '@/core/toast'
import { commandOf, noReadings, quantityOf, readFrame } from '@/domain/capture/sensor'
import { loadBluetooth, openBluetooth, type Bluetooth } from '@/runtime/device/bluetooth'
import { useTimers } from '@/runtime/timers'

const searchTime = 10_000
/** A sensor that has just connected needs this long before it lists its services. */
const settleTime = 1000
const writeAgain = 100

const hints = {
  start: '请搜索设备蓝牙',
  searching: '正在搜索设备蓝牙',
  choose: '请选择下面的设备进行链接',
}

const noBluetooth = (error: unknown) => {
  // The library could not be loaded.
  if (error instanceof TypeError) return networkText
  // Any error but missing support is taken to mean that Bluetooth is switched off.
  if ((error as Error).name !== 'NotSupportedError') return '查看手机蓝牙是否打开'
  return inLanguage('此浏览器不支持蓝牙设备', 'This browser opens no Bluetooth devices')
}

/** The Bluetooth characteristics for commands and for readings. */
interface Line {
  service: string
  commands: string
  notes?: string
}

/**
 * Takes the last service that can both write and notify. Given a battery service without
 * characteristics and a sensor service with both, it picks the latter. Undefined when no service
 * qualifies.
 */
const lineOf = (services: readonly BleService[]): Line | undefined => {
  const working = services.findLast(
    ({ characteristics }) =>
      characteristics.some(({ properties }) => properties.write) &&
      characteristics.some(({ properties }) => properties.notify),
  )
  return (
    working && {
      service: working.uuid,
      commands: working.characteristics.find(({ properties }) => properties.write)!.uuid,
      notes: working.characteristics.find(({ properties }) => properties.notify || properties.indicate)?.uuid,
    }
  )
}

/** A measuring device: found, connected, told what to read and heard. The connection ends with the component. */
export const useSensor = () => {
  const timers = useTimers()

  const deviceList = ref<BleDevice[]>([])
  const deviceId = shallowRef('')
  const searchingBluetooth = shallowRef(false)
  const bluetoothSearchHint = shallowRef(hints.start)
  const connectedStatus = shallowRef(false)
  const notifyFlag = shallowRef(false)
  const startCollect = shallowRef(false)
  const confirmDataFlag = shallowRef(false)
  const readings = shallowRef(noReadings())

  // Undefined until a search has opened it.
  let bluetooth: Bluetooth | undefined
  // Made anew for each connection, so its identity tells whether a write belongs to the present
  // one.
  let line: Line | undefined
  // The code of the latest command, which decides how incoming frames are read.
  let writeText: number | undefined
  let writing: ReturnType<typeof setTimeout> | undefined
  let searchEnd: ReturnType<typeof setTimeout> | undefined

  // Leaves the connection as it is; only the list, the confirmation and the readings go.
  const reset = () => {
    deviceList.value = []
    confirmDataFlag.value = false
    readings.value = noReadings()
  }

  const forget = () => {
    // Without this a failed command would still wait for its repeat after the connection has
    // ended.
    timers.stop(writing)
    reset()
    line = undefined
    deviceId.value = ''
    connectedStatus.value = notifyFlag.value = startCollect.value = false
    bluetoothSearchHint.value = hints.start
  }

  const disconnect = async () => {
    // Read before forget empties it. As deviceId is empty by the time the client disconnects, lost
    // ignores the event and shows no message.
    const id = deviceId.value
    forget()
    // It may be gone already.
    if (id) await bluetooth?.client.disconnect(id).catch(() => {})
  }

  const fail = (title: string) => {
    packToast({ title })
    return disconnect()
  }

  const lost = (id: string) => {
    // The loss of a sensor that was given up or replaced must not clear the present one.
    if (id !== deviceId.value) return
    forget()
    packToast({ title: '蓝牙连接已断开' })
  }

  const hear = (frame: DataView) => {
    // Before the first command a frame is read as a temperature. When the latest code has no
    // quantity, a frame ends the collecting instead.
    const quantity = writeText === undefined ? 'temperature' : quantityOf(writeText)
    if (quantity) readings.value = { ...readings.value, ...readFrame(quantity, frame) }
    else startCollect.value = false
  }

  const send = async (code: number, command: number) => {
    if (!bluetooth || !line) return
    const mine = line
    // False once a newer code was written or the connection changed; a late result then neither
    // sets startCollect nor causes a repeat.
    const isNewest = () => line === mine && writeText === code
    try {
      const bytes = new DataView(Uint8Array.of(command).buffer)
      await bluetooth.client.write(deviceId.value, line.service, line.commands, bytes)
      if (isNewest()) startCollect.value = true
    } catch {
      if (!isNewest()) return
      startCollect.value = false
      // Repeats without limit until the write succeeds, a newer command comes or the connection is
      // forgotten.
      writing = timers.after(writeAgain, () => send(code, command))
    }
  }

  /** Tells the sensor what to measure, or to stop; `confirms` when the readings may then be submitted. */
  const write = (code: number, confirms = false) => {
    const command = commandOf(code)
    if (!line || command === undefined) return
    // Cancels a repeat that is waiting; a write already under way is outdated by the new
    // writeText.
    timers.stop(writing)
    writeText = code
    confirmDataFlag.value = confirms
    void send(code, command)
  }

  const stopSearch = async () => {
    // The timer, connect and disposal all call this, so it does nothing when no search is on.
    if (!searchingBluetooth.value) return
    timers.stop(searchEnd)
    searchingBluetooth.value = false
    bluetoothSearchHint.value = hints.choose
    if (!bluetooth?.hasChooser) await bluetooth?.client.stopLEScan().catch(() => {})
  }

  const connect = async (id: string) => {
    const client = bluetooth!.client
    // The page may have closed and the sensor have gone at any of these steps.
    const isMine = () => deviceId.value === id
    // Set before connecting, so that lost and isMine can already recognise this attempt.
    deviceId.value = id
    try {
      await client.connect(id, lost)
    } catch {
      // When the user has moved on, neither a message nor a disconnect may hit the newer choice.
      return isMine() && fail('蓝牙连接失败')
    }
    void stopSearch()
    if (!isMine()) return
    connectedStatus.value = true

    await new Promise<void>((settled) => timers.after(settleTime, settled))
    // False when the attempt was given up during the wait. A failed listing gives an empty list,
    // which ends in the failure message below.
    const services = isMine() && (await client.getServices(id).catch(() => []))
    if (!services || !isMine()) return
    line = lineOf(services)
    if (!line?.notes) return fail('设备服务获取失败')
    try {
      await client.startNotifications(id, line.service, line.notes, hear)
    } catch {
      return isMine() && fail('启动失败')
    }
    if (!isMine()) return
    notifyFlag.value = true
    packToast({ title: '启动成功' })
  }

  const add = (device: BleDevice) => {
    const isListed = deviceList.value.some((each) => each.deviceId === device.deviceId)
    // A device without a name is skipped, but a later report that carries one still adds it.
    if (device.name && !isListed) deviceList.value.push(device)
  }

  const choose = async () => {
    // Web Bluetooth gives access only to services that were named when the device was requested.
    const optionalServices = [...sensorServices]
    const chosen = await bluetooth!.client.requestDevice({ optionalServices }).catch((error: Error) => {
      // The name of an error that means: closed without a choice.
      if (error.name !== 'NotFoundError') packToast({ title: noBluetooth(error) })
    })
    // The chooser has closed by itself, so no scan is left for stopSearch to end.
    searchingBluetooth.value = false
    bluetoothSearchHint.value = hints.start
    if (chosen) await connect(chosen.deviceId)
  }

  const search = async () => {
    try {
      bluetooth = await openBluetooth()
    } catch (error) {
      return packToast({ title: noBluetooth(error) })
    }
    searchingBluetooth.value = true
    bluetoothSearchHint.value = hints.searching
    if (bluetooth.hasChooser) return choose()
    try {
      await bluetooth.client.requestLEScan({ allowDuplicates: true }, ({ device }) => add(device))
      searchEnd = timers.after(searchTime, stopSearch)
    } catch (error) {
      searchingBluetooth.value = false
      bluetoothSearchHint.value = hints.start
      packToast({ title: noBluetooth(error) })
    }
  }

  onScopeDispose(() => {
    // Stops the search first, as its hint would otherwise overwrite the one that forget sets.
    void stopSearch()
    void disconnect()
  })

  return {
    deviceList,
    deviceId,
    searchingBluetooth,
    bluetoothSearchHint,
    connectedStatus,
    notifyFlag,
    startCollect,
    confirmDataFlag,
    readings,
    // Loads ahead of the first search. A failure stays silent here, since search reports its own.
    prepare: () => void loadBluetooth().catch(() => {}),
    reset,
    search,
    connect,
    write,
    disconnect,
  }
}
