import { useStore } from '@/core/tools/useStore';
import { useColors } from '@/core/ui/useColors';
import { Line, Marker } from '@/maps/view/surface';
import { pinKeyOf } from '@/pins/openPins';
import type { DayMapPin } from '@/pins/pin.types';
import { MapPinMarker, markerSize } from '@/pins/views/MapPinMarker';
import { markerPhoto } from '@/pins/views/pinPhoto';
import { MapFlight } from '@/platform/map/flight';

import type { FilmLeg, FilmPlayer } from '../engine/film.types';
import { type FilmOnMap, followOn, stretchesOf } from './filmOnMap';
import { StopsReached } from './StopsReached';
import { Traveller } from './Traveller';

const ground = { Marker, Line };
const PIN = 1;
const TRAVELLER = 8;

interface Props {
  player: FilmPlayer;
  drawn: FilmOnMap;
  zoom: number;
  avatar?: string | null;
  pins?: DayMapPin[];
}

/** What lies on the map of a film. */
export function FilmOnGround({ player, drawn, zoom, avatar, pins = [] }: Props) {
  const { colorScheme } = useColors();
  const state = useStore(player);
  const { legs } = state.film;
  // At a stop the one that leads on from it, at the end the one that led there.
  const leg: FilmLeg | undefined = legs[Math.min(Math.max(state.stop, 0), legs.length - 1)];
  // Apart from the leg: another way to follow is drawn anew from its beginning.
  const stretches = stretchesOf(legs, colorScheme);
  const follow = followOn(player, drawn);
  const { path, groups, toPoint } = drawn;
  return (
    <>
      {leg && (
        <MapFlight on={ground} path={path} stretches={stretches} follow={follow} level={TRAVELLER}>
          <Traveller icon={leg.icon} avatar={avatar} />
        </MapFlight>
      )}
      {pins.map((pin) => (
        <Marker
          key={pinKeyOf(pin)}
          at={toPoint(pin)}
          offset={[0, -markerSize(false).lift]}
          level={PIN}
        >
          <MapPinMarker
            iconKey={pin.icon_key}
            photo={markerPhoto(pin)}
            showsPhoto={false}
            hasTip
            count={1}
            pending={!!pin.pending}
          />
        </Marker>
      ))}
      <StopsReached groups={groups} stop={state.stop} zoom={zoom} />
    </>
  );
}
