import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { LocationRow } from '@/maps/places/LocationRow';
import { describeNear, FAR_FROM_STOPS_KM, isFarFromStops } from '@/maps/legs/nearness';
import { addOwnPlace, setStopPlace } from '@/trips/edits/changeStops';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';
import type { StayScope } from '@/trips/edits/placeEdit.types';
import { mapPositionOf, positionOf } from '@/trips/facts/position';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { bestInsertIndex, insertionStopsForDay } from '@/trips/order/stopInsertion';

import { LONGEST_NOTE } from '@/pins/views/NewPinForm';
import { NightsChoice } from './NightsChoice';
import { isPlaceIcon, PlaceIcons } from './PlaceIcons';
import type { ModeProps } from './placing';
import { placeSheetTexts } from './placeSheetTexts';
import { StopPosition } from './StopPosition';
import { useFormPoint } from './useFormPoint';
import { usePlaceEdits } from './usePlaceEdits';

const LONGEST_NAME = 200;

/** Makes a place a stop of the day or the night's stay, or says where one of them is. */
export function PlaceForm({ page, placing, onPick, onClose }: ModeProps) {
  const t = useTexts(placeSheetTexts, ownPlaceTexts);
  const { day, trip } = page;
  const { stop, at, isWhereItWas, draft, night } = placing;
  const mode = placing.mode === 'stay' ? 'stay' : 'stop';
  const stops = day.destinations ?? [];
  const { saving, change } = usePlaceEdits(page);

  // What takes over from the night's stay has a name of its own.
  const takesName = mode === 'stay' && night && (stop || night.action === 'set_location');
  const known = draft.name ?? (takesName && !night.stop.unnamed ? night.stop.name : null) ?? '';
  const [typed, setTyped] = useState<string | null>(null);
  const name = typed ?? known;
  const [icon, setIcon] = useState(isPlaceIcon(draft.icon_key) ? draft.icon_key : null);
  const icon_key = icon ?? (mode === 'stay' ? 'camping' : 'meeting_point');
  const [note, setNote] = useState(draft.note ?? '');
  const [scope, setScope] = useState<StayScope>('stay');
  const [chosenPosition, setPosition] = useState<number | null>(null);

  const { point, row } = useFormPoint({
    start: at && {
      ...at,
      accuracy_m: null,
      source: 'pin',
      origin: isWhereItWas ? 'current' : 'long_press',
    },
    near: stops.map(positionOf).find((one) => one) ?? null,
    onPastedName: (pasted) => !name.trim() && setTyped(pasted),
  });
  const others = { excludeStopKey: stopKeyOf(stop) };
  const isNewStop = !stop && mode === 'stop';
  const isAdded = isNewStop || (!stop && night?.action === 'add');
  const hasNights = mode === 'stay' && !isAdded && !!night && night.nightFrom !== night.nightTo;
  const suggested = () =>
    bestInsertIndex(insertionStopsForDay(stops), point, { mode: day.transportation_mode });
  const position = Math.min(stops.length, chosenPosition ?? suggested());

  async function save(): Promise<void> {
    if (!point) return;
    const { latitude, longitude, accuracy_m, source } = point;
    const texts = { name: name.trim() || null, note: note.trim() || null };
    const place = { ...texts, icon_key, latitude, longitude, accuracy_m, source };
    const isDone = await change(positionOf(stop) ? 'move' : mode, (shown) => {
      if (isAdded)
        return addOwnPlace(shown, { place, position: isNewStop ? position : stops.length });
      return setStopPlace(shown, (stop ?? night?.stop)!, { place, ...(hasNights && { scope }) });
    });
    if (isDone) onClose();
  }

  const saveTitle = mode === 'stay' ? 'save_stay' : stop ? 'save_stop' : 'add_stop';
  return (
    <View style={styles.form}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <LocationRow
          {...row}
          point={point}
          nearText={point && describeNear(point, stops, others)}
          showPickOnMap={(!!stop || !at) && stops.some(mapPositionOf)}
          onPickOnMap={() => onPick({ name: name.trim() || null, icon_key, note: note.trim() })}
        />
        {point && isFarFromStops(point, stops, FAR_FROM_STOPS_KM, others) && (
          <Banner kind="warning" text={t('place_sheet.far_warning', { km: FAR_FROM_STOPS_KM })} />
        )}
        <TextField
          label={t('place_sheet.name_label')}
          placeholder={t('own_place.unnamed_place')}
          value={name}
          onChangeText={setTyped}
          maxLength={LONGEST_NAME}
          returnKeyType="done"
        />
        <PlaceIcons mode={mode} chosen={icon_key} onChoose={setIcon} />
        {isNewStop && <StopPosition stops={stops} position={position} onChange={setPosition} />}
        {hasNights && <NightsChoice nights={night} scope={scope} onChange={setScope} />}
        <TextField
          label={t('place_sheet.note_label')}
          placeholder={t('place_sheet.note_placeholder')}
          value={note}
          onChangeText={setNote}
          maxLength={LONGEST_NOTE}
          multiline
          style={styles.note}
        />
      </ScrollView>
      <View style={styles.foot}>
        {!!trip?.is_public && <Banner icon="link" text={t('place_sheet.shared_note')} />}
        <Button
          wide
          title={t(`place_sheet.${saveTitle}`)}
          disabled={!point}
          busy={saving}
          onPress={() => void save()}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { flexShrink: 1 },
  content: { gap: space.l, paddingHorizontal: space.xl, paddingBottom: space.m },
  note: { minHeight: 72 },
  foot: { gap: space.m, paddingHorizontal: space.xl, paddingTop: space.s },
});
