/*
 * Lets the traveller change how many adults and children come along on a trip, inside a bottom
 * sheet. The outer component supplies the frame and title, while the inner one holds a draft party
 * that the picker replaces on each change. Nothing reaches the caller until the button is pressed,
 * and the sheet closes only once that save has succeeded or there was nothing to save.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { partyOf } from '@/offers/fields/party';
import { PartyPicker } from '@/offers/fields/PartyPicker';
import { partyTexts } from '@/offers/fields/partyTexts';

import { basicsTexts } from './basicsTexts';
import { formatTravelers } from '@/trips/words/formatTravelers';
import { useSaving } from './useSaving';

const MOST = 20;

type Props = {
  visible: boolean;
  onClose: () => void;
  adults: number | null | undefined;
  kids: number | null | undefined;
  /** Of all children, where the trip knows them. */
  ages?: number[];
  /** With the ages of the children, where they were known before. */
  onSave: (adults: number, kids: number, ages?: number[]) => Promise<unknown>;
};

export function TripTravelersSheet({ visible, onClose, ...people }: Props) {
  const t = useTexts(partyTexts);
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('party.travelers')}>
      <Travelers {...people} onClose={onClose} />
    </BottomSheet>
  );
}

function Travelers({
  adults: adultsNow,
  kids: kidsNow,
  ages: agesNow,
  onSave,
  onClose,
}: Omit<Props, 'visible'>) {
  const t = useTexts(basicsTexts);
  const locale = useLocale();
  // The props are read for the first render only, so later values don't replace the draft. A fresh
  // start needs a new mount.
  const [party, setParty] = useState(() => partyOf(adultsNow, kidsNow, agesNow));
  const adults = party.adults;
  const kids = party.children.length;
  // Stays undefined when the trip came without ages, so a save then passes the two counts alone.
  const ages = agesNow && party.children;
  const { saving, failure, save } = useSaving();
  const travelers = formatTravelers(locale, adults, kids);

  function submit(): void {
    // Arrays are compared by their text, as [4, 7] and another [4, 7] are different objects. A
    // count that was null or undefined never equals a number, so such a trip is saved even when
    // untouched.
    const isSame = adults === adultsNow && kids === kidsNow && String(ages) === String(agesNow);
    if (isSame) return onClose();
    save(async () => {
      // When this rejects, closing is skipped and the draft stays on screen with the failure.
      await onSave(adults, kids, ages);
      onClose();
    });
  }

  return (
    <View style={styles.sheet}>
      <PartyPicker
        party={party}
        mostAdults={MOST}
        mostChildren={MOST}
        withAges={!!agesNow}
        onChange={setParty}
      />
      {failure && <ErrorNotice text={failure} />}
      <Button
        wide
        title={t('my_trips.save_travelers', { travelers })}
        busy={saving}
        onPress={submit}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: { gap: space.xl, paddingTop: space.s },
});
