import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { isFarFromStops } from '@/maps/routes/nearness';
import { FootNote } from '@/maps/view/FootNote';
import { AtFoot, OnGround, useFirstLook, useMapLongPress } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { openPlaceSheet, usePlaceSheet } from '@/trips/edits/placeSheet';
import type { Position } from '@/trips/facts/position';

import { pinKeyOf } from '../openPins';
import type { DayMapPin } from '../pin.types';
import { MapPinDetailSheet } from './MapPinDetailSheet';
import { PinMarkers } from './PinMarkers';
import { PinsHereSheet } from './PinsHereSheet';
import { PinPhotoQueueNotice, PinSyncToast } from './PinSyncNotices';
import { pinViewTexts } from './pinViewTexts';
import { type PinnedDay, useDayMapPinControls } from './useDayMapPinControls';

/** Pins further away than this would make the day itself too small to be read. */
const NEAR_KM = 20;
/** A marker stands above its place: so much of the map's height is kept free for it. */
const ABOVE = 0.25;

/** The traveller's pins on the map of a day: a long press makes one, a press opens it. */
export function DayPins({ map }: { map: ShownMap<PinnedDay> }) {
  const { page, isFull, box } = map;
  const { day, isOwner } = page;
  const t = useTexts(pinViewTexts);
  const controls = useDayMapPinControls(page);
  const { pins, show, queuedPhotoCount } = controls;
  useFirstLook(
    pins
      .filter((pin) => !isFarFromStops(pin, day.destinations ?? [], NEAR_KM))
      .map(({ latitude, longitude }) => ({
        latitude: latitude + ABOVE * (box[3] - box[1]),
        longitude,
      })),
  );
  const sheet = usePlaceSheet(day.id);
  const picking = sheet && sheet.kind !== 'details' && sheet.isPicking ? sheet : null;
  const put = (at: Position) =>
    openPlaceSheet(day.id, picking ? { ...picking, at, isPicking: false } : { kind: 'new', at });
  useMapLongPress(isOwner ? put : null);
  const open = (here: DayMapPin[]) =>
    here.length > 1
      ? show({ among: here.map(pinKeyOf) })
      : show({ pinKey: pinKeyOf(here[0]), photo: null });
  return (
    <>
      {pins.length > 0 && (
        <OnGround>
          <PinMarkers pins={pins} map={map} isRoomy={isFull || page.isWide} onPress={open} />
        </OnGround>
      )}
      {picking && (
        <AtFoot>
          <FootNote>
            <Chip
              icon="pin"
              title={t('map_pins.hold_to_pick')}
              onPress={() => openPlaceSheet(day.id, { ...picking, isPicking: false })}
            />
          </FootNote>
        </AtFoot>
      )}
      {queuedPhotoCount > 0 && !picking && (
        <AtFoot>
          <PinPhotoQueueNotice count={queuedPhotoCount} />
        </AtFoot>
      )}
      <PinSyncToast
        toast={controls.syncToast}
        onDismiss={controls.dismissSyncToast}
        isFull={isFull}
      />
      {/* The map of the page is always there, and its sheets lie over the one that fills the screen. */}
      {!isFull && (
        <>
          <PinsHereSheet controls={controls} />
          <MapPinDetailSheet controls={controls} isOwner={isOwner} />
        </>
      )}
    </>
  );
}
