import { DeviceFault } from './media'

interface Recognition {
  lang: string
  onresult: (event: { results: ArrayLike<ArrayLike<{ transcript: string }>>; resultIndex: number }) => void
  start(): void
}

type Recognisers = Partial<Record<'SpeechRecognition' | 'webkitSpeechRecognition', new () => Recognition>>

/** Listens for one utterance with the device's own engine, and hands on what it has understood. */
export const recognizeSpeech = (language: string, onText: (text: string) => void) => {
  const { SpeechRecognition, webkitSpeechRecognition } = window as Recognisers
  const Engine = SpeechRecognition ?? webkitSpeechRecognition
  if (!Engine) throw new DeviceFault('missing')
  const recognition = new Engine()
  recognition.lang = language
  recognition.onresult = ({ results, resultIndex }) => onText(results[resultIndex]?.[0]?.transcript ?? '')
  recognition.start()
}
