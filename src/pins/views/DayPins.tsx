/*
 * Draws a day's pins on its map and turns presses into sheets. The state comes from one set of
 * controls: a press on a marker calls show with a pin or a group of pins, and the pin sheets below
 * are given the same controls to react to it. A long press takes another way and opens the place
 * sheet of the day, either for a new place or to fill in one that is being picked.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { FootNote } from '@/maps/view/FootNote';
import { AtFoot, OnGround, useFirstLook, useMapLongPress } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import type { DayCardPage } from '@/trips/cardPage.types';
import { openPlaceSheet, usePlaceSheet } from '@/trips/edits/placeSheet';
import type { Position } from '@/trips/facts/position';

import { pinKeyOf } from '../openPins';
import type { DayMapPin } from '../pin.types';
import { MapPinDetailSheet } from './MapPinDetailSheet';
import { PinMarkers } from './PinMarkers';
import { PinsHereSheet } from './PinsHereSheet';
import { pinsInSight } from './pinsInSight';
import { PinPhotoQueueNotice, PinSyncToast } from './PinSyncNotices';
import { pinViewTexts } from './pinViewTexts';
import { useDayMapPinControls } from './useDayMapPinControls';

/** The traveller's pins on the map of a day: a long press makes one, a press opens it. */
export function DayPins({ map }: { map: ShownMap<DayCardPage> }) {
  const { page, isFull, box } = map;
  const { day, isOwner } = page;
  const t = useTexts(pinViewTexts);
  const controls = useDayMapPinControls(page);
  const { pins, show, queuedPhotoCount } = controls;
  useFirstLook(pinsInSight(pins, day.destinations ?? [], box));
  const sheet = usePlaceSheet(day.id);
  // Holds the open sheet while it waits for a place on the map, and is null otherwise. While it is
  // set, its chip takes the foot of the map and the notice about queued photos stays away.
  const picking = sheet && sheet.kind !== 'details' && sheet.isPicking ? sheet : null;
  // While picking, the spread keeps what the sheet already holds; the place is replaced and
  // isPicking goes off, so one long press ends the picking. Otherwise a sheet of kind 'new' starts
  // at the place.
  const put = (at: Position) =>
    openPlaceSheet(day.id, picking ? { ...picking, at, isPicking: false } : { kind: 'new', at });
  // Anyone but the owner gets null in place of a handler, so put can't run for them.
  useMapLongPress(isOwner ? put : null);
  // Needs at least one pin, as here[0] is read without a check. A single pin opens with no photo
  // filling the screen; two or more are handed over by their keys.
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
