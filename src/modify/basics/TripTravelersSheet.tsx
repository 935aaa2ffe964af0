import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Stepper } from '@/core/ui/Stepper';

import { basicsTexts } from './basicsTexts';
import { formatTravelers } from '@/trips/words/formatTravelers';
import { useSaving } from './useSaving';

const MOST = 20;

type Props = {
  visible: boolean;
  onClose: () => void;
  adults: number | null | undefined;
  kids: number | null | undefined;
  onSave: (adults: number, kids: number) => Promise<unknown>;
};

export function TripTravelersSheet({ visible, onClose, ...people }: Props) {
  const t = useTexts(basicsTexts);
  return (
    <BottomSheet visible={visible} onClose={onClose} title={t('my_trips.travelers_sheet_title')}>
      <Travelers {...people} onClose={onClose} />
    </BottomSheet>
  );
}

function Travelers({ adults: adultsNow, kids: kidsNow, onSave, onClose }: Omit<Props, 'visible'>) {
  const t = useTexts(basicsTexts);
  const locale = useLocale();
  const [adults, setAdults] = useState(Math.max(1, adultsNow || 1));
  const [kids, setKids] = useState(kidsNow ?? 0);
  const { saving, failure, save } = useSaving();
  const travelers = formatTravelers(locale, adults, kids);

  function submit(): void {
    if (adults === adultsNow && kids === kidsNow) return onClose();
    save(async () => {
      await onSave(adults, kids);
      onClose();
    });
  }

  return (
    <View style={styles.sheet}>
      <Stepper
        label={t('my_trips.adults_label')}
        text={t('my_trips.adults_hint')}
        value={adults}
        least={1}
        most={MOST}
        onChange={setAdults}
      />
      <Stepper
        label={t('my_trips.children_label')}
        text={t('my_trips.children_hint')}
        value={kids}
        most={MOST}
        onChange={setKids}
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
