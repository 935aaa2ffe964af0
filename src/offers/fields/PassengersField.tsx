/*
 * Shows a party as one line of text in a field, and in its sheet the picker that changes it. Steps
 * pass straight to the caller's onChange, so the text and the picker both follow the party that is
 * handed in.
 */
import { StyleSheet } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { SheetField } from '@/core/ui/SheetField';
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
  usualAge?: number;
  /** What their ages are for. */
  note?: string;
  disabled?: boolean;
};

/**
 * What remains in limits, that is mostAdults, mostChildren and usualAge, goes on to PartyPicker,
 * whose own defaults hold for those left undefined.
 */
export function PassengersField({ party, onChange, label, note, disabled, ...limits }: Props) {
  const t = useTexts(partyTexts);
  const locale = useLocale();
  return (
    <SheetField
      icon="users"
      label={label ?? t('party.travelers')}
      text={formatTripPeople(locale, party.adults, party.children.length) ?? ''}
      disabled={disabled}
    >
      <PartyPicker party={party} onChange={onChange} {...limits} />
      {!!note && (
        <Text size="small" color="textSecondary" style={styles.note}>
          {note}
        </Text>
      )}
    </SheetField>
  );
}

const styles = StyleSheet.create({ note: { marginTop: space.m } });
