import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import type { HotelGuest, SavedPassenger } from '@/records/booking';

import { CheckedField } from './CheckedField';
import { nameOrder } from './nameOrder';
import { SavedPassengerRow } from './SavedPassengerRow';
import { travellerTexts } from './travellerTexts';
import type { SavedPassengers } from './useSavedPassengers';

type Props = {
  /** "Traveler 2" */
  title: string;
  person: HotelGuest;
  onChange: (part: Partial<HotelGuest>) => void;
  saved: SavedPassengers;
  onChoose: (saved: SavedPassenger) => void;
  /** What is wrong with a field, once somebody has tried to pay. */
  errorOf: (field: keyof HotelGuest) => string | null;
  /** How often "Pay" led to a field of this card. */
  wantedOf: (field: keyof HotelGuest) => number;
  /** How names have to be written. */
  nameHint?: string;
  onRemove?: () => void;
  isWaiting?: boolean;
  /** What else has to be known of them. */
  children?: ReactNode;
};

/** One of those whom a booking is for: what every partner asks of them, and then the rest. */
export function PersonCard({ title, person, onChange, saved, onChoose, ...more }: Props) {
  const { errorOf, wantedOf, nameHint, onRemove, isWaiting, children } = more;
  const t = useTexts(travellerTexts);
  const locale = useLocale();
  const field = (name: keyof HotelGuest) => ({
    value: person[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
    error: errorOf(name),
  });
  return (
    <Card style={styles.card}>
      <View style={[styles.head, !!onRemove && styles.besideFields]}>
        <Text weight="bold" heading style={styles.grow}>
          {title}
        </Text>
        {onRemove && (
          <Button
            small
            kind="quiet"
            title={t('checkout.remove')}
            about={title}
            disabled={isWaiting}
            onPress={onRemove}
          />
        )}
      </View>
      <SavedPassengerRow saved={saved} onChoose={onChoose} />
      <CheckedField wanted={wantedOf('given_name') || wantedOf('family_name')}>
        <View style={styles.pair}>
          {nameOrder(locale).map((name) => (
            <View key={name} style={styles.half}>
              <TextField
                label={t(`checkout.${name}`)}
                autoComplete={name === 'given_name' ? 'given-name' : 'family-name'}
                {...field(name)}
              />
            </View>
          ))}
        </View>
        {!!nameHint && (
          <Text size="small" color="textSecondary" style={styles.hint}>
            {nameHint}
          </Text>
        )}
      </CheckedField>
      <CheckedField wanted={wantedOf('email')}>
        <TextField
          label={t('checkout.email')}
          inputMode="email"
          autoCapitalize="none"
          autoComplete="email"
          {...field('email')}
        />
      </CheckedField>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  // The button's word ends where the fields do, and not its padding.
  besideFields: { marginEnd: -space.l },
  grow: { flex: 1 },
  hint: { marginTop: space.xs },
  pair: { flexDirection: 'row', gap: space.m },
  half: { flex: 1, minWidth: 0 },
});
