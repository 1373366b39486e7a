import type { BomNode } from '@/domain/materials/bom'

/** How a browser of bills lets the user choose. */
export interface BomMode {
  /** The line can be chosen. */
  takes(line: BomNode): boolean
  /** The line has a level of its own, even an empty one. */
  opens(line: BomNode): boolean
  /** Leaves lines out of their level. */
  shows?(line: BomNode): boolean
  /** Lines are ticked and handed over together; otherwise a tap hands one over. */
  multiple?: boolean
  /** A tick stands for all that is below the line: it has no quantity, and no other tick shares its branch. */
  ticksBranches?: boolean
  /** Materials can be searched and scanned. */
  searches?: boolean
  /** Rows show the icon of their type and the name alone, without number and quantity. */
  byType?: boolean
}

/** A chosen line. */
export type BomChoice = BomNode & { quantity: number }

export const isMaterial = ({ lineType }: BomNode) => lineType === 'ITEM' || lineType === 'BOM'
export const hasChildren = ({ nodeLine }: BomNode) => nodeLine.length > 0
