import { inRow, type Text } from '@/domain/texts'

type Place = Partial<
  Record<'country' | 'province' | 'city' | 'addressName' | 'addressDesc', Text> &
    Record<'mapLat' | 'mapLng', Text | number>
>

/** The properties of `TovaMap` for a record's address; nothing for a record without one. */
export const mapCard = (
  place: Place | null | undefined,
  { icon, iconType }: { icon?: string; iconType: string },
  priorityColor?: Text,
) =>
  place?.country
    ? {
        iconObj: { woTypeIcon: iconType === 'CHAR' ? icon : `tova-icon ${icon}`, woTypeIconType: iconType },
        iconColor: priorityColor ? `priority_${priorityColor}` : 'default-bag',
        addressInfo: inRow(place.addressName, place.addressDesc),
        // The map service writes "[]" for the city of a place that is a province itself.
        description: [place.country, place.province, place.city === '[]' ? '' : place.city].join('  '),
        lat: Number(place.mapLat),
        lng: Number(place.mapLng),
      }
    : undefined
