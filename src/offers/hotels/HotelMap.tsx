import { useTexts } from '@/core/texts/useTexts';
import { LateMap } from '@/maps/view/LateMap';
import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer } from '@/maps/view/mapLayer.types';
import type { TripAddress } from '@/records/tripAddress';

import { hotelTexts } from './hotelTexts';
import { HotelsOnMap, type PlacedHotel } from './HotelsOnMap';

const layers: MapLayer<PlacedHotel[]>[] = [
  { key: 'hotels', when: () => true, View: HotelsOnMap },
  ...routeLayers.filter(({ key }) => key === 'traveller'),
];
const NO_TRIP: TripAddress = { id: null, type: 'trip' };

interface Props {
  hotels: PlacedHotel[];
  height: number;
  /** The number of the one that stands out, from 0. */
  selected?: number | null;
  onSelect?: (index: number | null) => void;
}

/** Hotels where they are, with the numbers of their list. */
export function HotelMap({ hotels, height, selected = null, onSelect }: Props) {
  const t = useTexts(hotelTexts);
  return (
    <LateMap
      // One is enough for the map to know where it is: it keeps the markers of its route clear of its
      // buttons, and among dozens would move far away for that.
      route={hotels.slice(0, 1)}
      days={[]}
      trip={NO_TRIP}
      isChoice
      layers={layers}
      page={hotels}
      height={height}
      showAllLabel={t(hotels.length > 1 ? 'hotel.show_all' : 'hotel.show_one')}
      selected={selected === null ? null : { indices: [selected], stops: [hotels[selected]] }}
      onSelect={(marker) => onSelect?.(marker?.indices[0] ?? null)}
    />
  );
}
