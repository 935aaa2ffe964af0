import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import type { FieldPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import type { StayScope } from '@/trips/edits/placeEdit.types';
import { setStayHotel } from '@/trips/edits/setStayHotel';
import { positionOf } from '@/trips/facts/position';

import { NightsChoice } from './NightsChoice';
import type { ModeProps } from './placing';
import { placeSheetTexts } from './placeSheetTexts';
import { usePlaceEdits } from './usePlaceEdits';

/** Finds the hotel of the night by its name. */
export function HotelForm({ page, placing, onClose }: ModeProps) {
  const t = useTexts(placeSheetTexts);
  const { night, hotelQuery } = placing;
  const [entry, setEntry] = useState<FieldPlace>({ text: hotelQuery });
  const picked = entry.placeId ? entry : null;
  const [scope, setScope] = useState<StayScope>('stay');
  const { saving, change } = usePlaceEdits(page);
  if (!night) return null;

  const hasNights = night.nightFrom !== night.nightTo;
  const near = [night.stop, ...(page.day.destinations ?? [])].map(positionOf).find((one) => one);
  async function save(): Promise<void> {
    if (!picked || !night) return;
    const hotel = { placeId: picked.placeId, ...(hasNights && { scope }) };
    const isDone = await change(
      'stay',
      (shown) => setStayHotel(shown, night.stop, hotel),
      t('place_sheet.hotel_failed'),
    );
    if (isDone) onClose();
  }
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
      <PlaceField
        label={t('place_sheet.mode_hotel')}
        labelHidden
        placeholder={t('place_sheet.hotel_search_placeholder')}
        value={entry}
        onChange={setEntry}
        types="hotels"
        near={near}
        needsPosition={false}
        searchOnMount={!!hotelQuery}
        noResultsText={t('place_sheet.hotel_no_results')}
      />
      {picked && (
        <RowGroup>
          <Row icon="hotel" title={picked.text} text={picked.secondaryText} />
        </RowGroup>
      )}
      {hasNights && <NightsChoice nights={night} scope={scope} onChange={setScope} />}
      <Button
        wide
        title={t('place_sheet.set_tonight_hotel')}
        disabled={!picked}
        busy={saving}
        onPress={() => void save()}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  form: { minHeight: 260, gap: space.l, paddingHorizontal: space.xl, paddingBottom: space.m },
});
