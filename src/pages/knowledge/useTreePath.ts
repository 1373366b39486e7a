import { shallowRef } from 'vue'
import { isEmptyLevel, levelOf, type KbGroup, type TreeLevel } from '@/domain/knowledge/articles'

/** The way from the top of the tree to the level that shows, which is the last. */
export const useTreePath = () => {
  const path = shallowRef<readonly TreeLevel[]>([])
  return {
    path,
    begin: (top: Omit<TreeLevel, 'name'>) => void (path.value = [{ name: '根目录', ...top }]),
    enter(group: KbGroup) {
      const level = levelOf(group)
      if (!isEmptyLevel(level)) path.value = [...path.value, level]
    },
    /** Back to the level at this place of the path. */
    leaveTo: (at: number) => void (path.value = path.value.slice(0, at + 1)),
  }
}
