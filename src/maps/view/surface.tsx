import { type ComponentType, createContext, useContext } from 'react';

import { useStore } from '@/core/tools/useStore';
import type { CoveredSpot, LineProps, MarkerProps } from '@/platform/map/map.types';

import { type Gifts, giftsOf } from './layerGifts';

/** What layers draw on: a real map, or the sketch that stands in for it. */
export interface Surface {
  Marker: ComponentType<MarkerProps>;
  Line: ComponentType<LineProps>;
  /** Absent where the ground has no names that markers could hide. */
  Covered?: ComponentType<{ spots: CoveredSpot[] }>;
}

interface Place {
  order: number;
  /** The layers under this one. */
  below: string;
}

const SurfaceContext = createContext<Surface | null>(null);
const PlaceContext = createContext<Place>({ order: 0, below: '' });

/** More than a layer has levels of its own. */
const LEVELS = 10;

/** Everything that lies on the ground, in the order of the layers. */
export function Ground({ surface, gifts }: { surface: Surface; gifts: Gifts }) {
  const given = giftsOf(useStore(gifts), 'ground');
  return (
    <SurfaceContext value={surface}>
      {given.map(({ id, order, ground }, i) => {
        const below = given.slice(0, i).map((gift) => gift.id);
        return (
          <PlaceContext key={id} value={{ order, below: below.join() }}>
            {ground}
          </PlaceContext>
        );
      })}
    </SurfaceContext>
  );
}

function useSurface(): Surface {
  const surface = useContext(SurfaceContext);
  if (!surface) throw new Error('Markers and lines belong on the ground of a map');
  return surface;
}

export function Marker({ level = 0, ...rest }: MarkerProps) {
  const surface = useSurface();
  const { order } = useContext(PlaceContext);
  return <surface.Marker level={order * LEVELS + level} {...rest} />;
}

export function Line({ id, ...rest }: LineProps) {
  const surface = useSurface();
  const { order, below } = useContext(PlaceContext);
  // A map lays each new line over all others: those above a layer that comes late are drawn anew.
  const own = `${order}-${id}-${below}`;
  return <surface.Line key={own} id={own} {...rest} />;
}

/** The map's own names keep clear of these spots. */
export function Covered({ spots }: { spots: CoveredSpot[] }) {
  const surface = useSurface();
  return surface.Covered ? <surface.Covered spots={spots} /> : null;
}
