import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { FieldButton } from '@/core/ui/FieldButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { Party } from '@/records/flightOffer';
import { formatTripPeople } from '@/trips/words/tripPeople';

import { PartyPicker } from './PartyPicker';
import { partyTexts } from './partyTexts';

type Props = {
  party: Party;
  /** At each step: there is nothing to confirm. */
  onChange: (party: Party) => void;
  label?: string;
  mostAdults?: number;
  mostChildren?: number;
  /** What their ages are for. */
  note?: string;
  disabled?: boolean;
};

export function PassengersField({ party, onChange, label, note, disabled, ...most }: Props) {
  const t = useTexts(partyTexts, commonTexts);
  const locale = useLocale();
  const [open, setOpen] = useState(false);
  const title = label ?? t('party.travelers');
  return (
    <>
      <FieldButton
        icon="users"
        label={title}
        text={formatTripPeople(locale, party.adults, party.children.length) ?? ''}
        disabled={disabled}
        onPress={() => setOpen(true)}
      />
      <BottomSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={title}
        footer={<Button wide title={t('common.done')} onPress={() => setOpen(false)} />}
      >
        <PartyPicker party={party} onChange={onChange} {...most} />
        {!!note && (
          <Text size="small" color="textSecondary" style={styles.note}>
            {note}
          </Text>
        )}
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({ note: { marginTop: space.m } });
