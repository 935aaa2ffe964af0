import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { dialog } from '@/core/ui/dialog';
import { PickerModal } from '@/core/ui/PickerModal';
import { space } from '@/core/ui/scale';
import type { SavedPassenger } from '@/records/booking';

import { nameOrder } from './nameOrder';
import { travellerTexts } from './travellerTexts';
import type { SavedPassengers } from './useSavedPassengers';

type Props = { saved: SavedPassengers; onChoose: (passenger: SavedPassenger) => void };

/** Fills in one of the travellers with one press. Whoever isn't wanted there any more can go. */
export function SavedPassengerRow({ saved: { list, remove }, onChoose }: Props) {
  const t = useTexts(travellerTexts, commonTexts);
  const locale = useLocale();
  const [isRemoving, setRemoving] = useState(false);
  if (!list.length) return null;

  const nameOf = (one: SavedPassenger) =>
    nameOrder(locale)
      .map((part) => one[part])
      .join(' ');
  const askToRemove = (one: SavedPassenger) =>
    dialog.ask({
      title: t('checkout.remove_saved', { name: nameOf(one) }),
      message: t('checkout.remove_saved_hint'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('checkout.remove'),
          style: 'destructive',
          onPress: () =>
            void remove(one).catch((error: unknown) =>
              dialog.notice(
                t('checkout.remove_saved_failed', { name: nameOf(one) }),
                getNetworkErrorMessage(error),
              ),
            ),
        },
      ],
    });
  return (
    <View style={styles.area}>
      <ChipRow title={t('checkout.saved_travelers')}>
        {list.map((one) => (
          <Chip key={one.id} small icon="user" title={nameOf(one)} onPress={() => onChoose(one)} />
        ))}
      </ChipRow>
      <View style={styles.below}>
        <Button
          small
          kind="quiet"
          icon="trash"
          title={t('checkout.remove_from_list')}
          onPress={() => setRemoving(true)}
        />
      </View>
      <PickerModal
        visible={isRemoving}
        title={t('checkout.remove_from_list')}
        options={list.map((one) => ({ value: `${one.id}`, label: nameOf(one) }))}
        onSelect={(id) => askToRemove(list.find((one) => `${one.id}` === id)!)}
        onClose={() => setRemoving(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.xs },
  // Its sign stands below the first name, and not its padding.
  below: { flexDirection: 'row', marginStart: -space.l },
});
