/*
 * Places the pins on the map and draws a marker for each spot. Pins are projected to points,
 * pinSpots arranges them with regard to the stops and may put several into one spot, and each spot
 * becomes one PinMarker. A marker first shows its icon and loads its photo unseen, then swaps to
 * the photo form. Pressing it passes on the pins of the spot.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { MarkerButton } from '@/maps/view/markers/MarkerButton';
import { isAside, Stem } from '@/maps/view/markers/Stem';
import { roomOfStops } from '@/maps/view/placeStops';
import { Marker } from '@/maps/view/surface';
import type { Point } from '@/platform/map/map.types';
import { Picture } from '@/platform/pictures/pictures';
import { getPinIcon, pinIconTexts } from '@/trips/words/pinIcons';

import { pinKeyOf } from '../openPins';
import type { DayMapPin } from '../pin.types';
import { MapPinMarker, markerSize } from './MapPinMarker';
import { markerPhoto } from './pinPhoto';
import { pinSpots } from './pinSpots';
import { pinViewTexts } from './pinViewTexts';

/** So many levels lower than the pins: the way to a pin must not cross the number of a stop. */
const UNDER_STOPS = -20;

interface Props {
  pins: DayMapPin[];
  map: Pick<ShownMap, 'groups' | 'toPoint' | 'zoom'>;
  /** Large enough for photos, and for pins beside the name of the stay. */
  isRoomy: boolean;
  /** Several when they stand in one place. */
  onPress: (pins: DayMapPin[]) => void;
}

export function PinMarkers({ pins, map: { groups, toPoint, zoom }, isRoomy, onPress }: Props) {
  const stops = roomOfStops(groups, toPoint, zoom, { withName: isRoomy });
  // The size is that of the photo form as soon as a photo has an address, even before it has
  // loaded, so the room is already there when the marker grows.
  const placed = pins.map((pin) => ({
    pin,
    point: toPoint(pin),
    ...markerSize(isRoomy && !!markerPhoto(pin).uri),
  }));
  // The first pin of a spot gives the key, so the marker keeps its state as long as that pin stays
  // first. A photo may show only where a pin stands alone, because the photo form has no place for
  // the number of pins.
  return pinSpots(placed, stops, zoom).map(({ pins: here, at, aside }) => (
    <PinMarker
      key={pinKeyOf(here[0].pin)}
      pins={here.map(({ pin }) => pin)}
      at={at}
      aside={aside}
      mayShowPhoto={isRoomy && here.length === 1}
      onPress={onPress}
    />
  ));
}

interface MarkerProps {
  pins: DayMapPin[];
  at: Point;
  aside: [right: number, down: number];
  mayShowPhoto: boolean;
  onPress: Props['onPress'];
}

function PinMarker({ pins, at, aside, mayShowPhoto, onPress }: MarkerProps) {
  const label = usePinLabel();
  // The address of the photo that has finished loading. It is kept outside the keyed Marker below,
  // or the swap to the photo form would throw it away.
  const [drawn, setDrawn] = useState<string | null>(null);
  const [pin] = pins;
  const photo = markerPhoto(pin);
  // Comparing addresses rather than keeping a flag means that a new photo brings the icon back
  // until that one has loaded too.
  const showsPhoto = mayShowPhoto && !!photo.uri && drawn === photo.uri;
  // Follows the form that is drawn now, so the tip stays on the place through the swap: 23 up for
  // the icon, 34 up for the photo.
  const { lift } = markerSize(showsPhoto);
  // The offset moves the middle of the circle. Down is positive, so the lift is subtracted: with
  // an aside of [0, 0] an icon gets [0, -23].
  const [right, down] = [aside[0], aside[1] - lift];
  // A marker that was moved aside points to nothing, so a stem on a lower level ties it to its
  // place instead of a tip.
  const hasTip = !isAside(aside);
  return (
    <>
      {!hasTip && (
        <Marker at={at} level={UNDER_STOPS}>
          <Stem right={right} down={down} color="#6b7280" />
        </Marker>
      )}
      {/* The phone's map keeps the first size of a marker. */}
      <Marker key={`${showsPhoto}`} at={at} offset={[right, down]} level={1}>
        <MarkerButton accessibilityLabel={label(pins)} hitSlop={0} onPress={() => onPress(pins)}>
          <MapPinMarker
            iconKey={pin.icon_key}
            photo={photo}
            showsPhoto={showsPhoto}
            hasTip={hasTip}
            count={pins.length}
            pending={!!pin.pending}
          />
          {mayShowPhoto && !showsPhoto && photo.uri && (
            <Picture
              uri={photo.uri}
              alt=""
              transition={0}
              style={styles.coming}
              onLoad={() => setDrawn(photo.uri)}
            />
          )}
        </MarkerButton>
      </Marker>
    </>
  );
}

/**
 * Gives back a function that puts into words what the marker shows by picture and badge, for those
 * who have it read aloud.
 */
function usePinLabel() {
  const t = useTexts(pinViewTexts, pinIconTexts, commonTexts);
  const nameOf = (pin: DayMapPin) => t(`map_pin_icon.${getPinIcon(pin.icon_key).key}`);
  return (pins: DayMapPin[]): string => {
    // A group is read as its number of pins followed by the name of each, and photos are left out.
    if (pins.length > 1)
      return t('common.labelled', {
        label: t('map_pins.pins_here', { count: pins.length }),
        text: pins.map(nameOf).join(', '),
      });
    const { count, waiting } = markerPhoto(pins[0]);
    // Facts that don't apply are false and get filtered out before joining. Waiting to upload is
    // mentioned only when there are photos.
    const facts = [
      nameOf(pins[0]),
      count > 0 && t('pin_photos.photo_count', { count }),
      count > 0 && waiting && t('pin_photos.waiting_to_upload'),
    ];
    return t('common.labelled', {
      label: t('map_pins.detail_title'),
      text: facts.filter(Boolean).join(', '),
    });
  };
}

/**
 * The photo has a real size and is merely transparent, so it is still laid out and loaded; it
 * takes no touches from the button around it.
 */
const styles = StyleSheet.create({
  /** Loads out of sight. */
  coming: { position: 'absolute', width: 48, height: 48, opacity: 0, pointerEvents: 'none' },
});
