import { expect, test, vi } from 'vitest'
import { HttpError } from './http'
import { createSteps, useWrite } from './writes'

test('A second tap does nothing until the first has ended, however it ended', async () => {
  const { run } = useWrite()
  const send = vi.fn<() => Promise<string>>().mockRejectedValueOnce(new HttpError(502)).mockResolvedValue('saved')
  expect(await Promise.all([run(send), run(send)])).toEqual([undefined, undefined])
  expect(send).toHaveBeenCalledOnce()
  expect(await run(send)).toBe('saved')
})

test("A fault of the app's own code is not taken for a refusal", async () => {
  await expect(useWrite().run(() => Promise.reject(new TypeError('broken')))).rejects.toThrow('broken')
})

test('Another try sends only the steps that were not accepted, with the answers of those that were', async () => {
  const steps = createSteps()
  const create = vi.fn(async () => 'id-1')
  const link = vi.fn<(id: string) => Promise<void>>().mockRejectedValueOnce(false).mockResolvedValue()
  const save = async () => {
    const id = await steps.step('create', create)
    await steps.step('link', () => link(id))
  }
  await expect(save()).rejects.toBe(false)
  expect(steps.accepted()).toEqual(['create'])
  await save()
  expect(create).toHaveBeenCalledOnce()
  expect(link.mock.calls).toEqual([['id-1'], ['id-1']])
})
