/*
 * Draws the form for one traveller on a flight. It holds no state of its own: each edit, and each
 * choice of a saved passenger, hands a whole new traveller to onChange, and the parent must pass
 * it back for the fields to show it. A missing value is marked only once the parent asks for it
 * through showMissing.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import type { SavedPassenger } from '@/records/booking';

import { SavedPassengerRow } from '../travellers/SavedPassengerRow';
import { travellerTexts } from '../travellers/travellerTexts';
import { flightCheckoutTexts } from './flightCheckoutTexts';
import { filledFrom, type Traveller } from './travellers';

type Props = {
  /**
   * Never changed in place; edits are laid over a copy.
   */
  traveller: Traveller;
  /** From 1. */
  position: number;
  saved: SavedPassenger[];
  /**
   * Off while the form is first being filled, so that untouched fields aren't red from the start.
   */
  showMissing: boolean;
  onChange: (traveller: Traveller) => void;
  /**
   * Left out where this traveller has to stay, and then there is no remove button.
   */
  onRemove?: () => void;
  /**
   * Blocks the remove button; the fields can still be edited meanwhile.
   */
  isWaiting: boolean;
};

/** One of those who fly, as it stands in their passport. */
export function TravellerFields({ traveller, position, saved, onChange, ...more }: Props) {
  const { showMissing, onRemove, isWaiting } = more;
  const t = useTexts(flightCheckoutTexts, travellerTexts);
  // childAge is null for an adult. It is compared with null and not tested for truth, because a
  // child of 0 is still a child. Position 2 with the age 5 is headed as child 2, aged 5.
  const { childAge, gender, isSaved } = traveller;
  // Builds on the traveller of this render, so a second call before the next one would undo the
  // first. What belongs together goes in a single call, as gender and title do below.
  const set = (part: Partial<Traveller>) => onChange({ ...traveller, ...part });
  // The props that the text fields share, spread over each of them. The names are limited to the
  // traveller's text values, so the same key serves for reading, writing and the check. That check
  // finds just an empty value: "2030" as a date of birth isn't marked as missing.
  const field = (name: 'given_name' | 'family_name' | 'born_on' | 'email' | 'phone_number') => ({
    value: traveller[name],
    // The key is computed, so typing in the field for given_name changes that value and leaves the
    // others as they are.
    onChangeText: (text: string) => set({ [name]: text }),
    error: showMissing && !traveller[name] ? t('checkout.missing') : null,
  });
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Text weight="bold" heading style={styles.grow}>
          {childAge === null
            ? t('flight_checkout.traveler_n', { n: position })
            : t('flight_checkout.child_n', { n: position, age: childAge })}
        </Text>
        {onRemove && (
          <Button
            small
            kind="quiet"
            title={t('checkout.remove')}
            disabled={isWaiting}
            onPress={onRemove}
          />
        )}
      </View>
      <SavedPassengerRow saved={saved} onChoose={(one) => onChange(filledFrom(traveller, one))} />
      <View style={styles.pair}>
        <View style={styles.half}>
          <TextField
            label={t('checkout.given_name')}
            autoComplete="given-name"
            {...field('given_name')}
          />
        </View>
        <View style={styles.half}>
          <TextField
            label={t('checkout.family_name')}
            autoComplete="family-name"
            {...field('family_name')}
          />
        </View>
      </View>
      <TextField
        label={t('flight_checkout.born_on')}
        placeholder="YYYY-MM-DD"
        inputMode="numeric"
        keyboardType="numbers-and-punctuation"
        {...field('born_on')}
      />
      <View style={styles.group}>
        <Text size="small" weight="medium" color="textSecondary">
          {t('flight_checkout.gender')}
        </Text>
        <View style={styles.pair} role="radiogroup" aria-label={t('flight_checkout.gender')}>
          <Chip
            role="radio"
            title={t('flight_checkout.gender_f')}
            selected={gender === 'f'}
            onPress={() => set({ gender: 'f', title: 'ms' })}
          />
          <Chip
            role="radio"
            title={t('flight_checkout.gender_m')}
            selected={gender === 'm'}
            onPress={() => set({ gender: 'm', title: 'mr' })}
          />
        </View>
      </View>
      <TextField
        label={t('checkout.email')}
        inputMode="email"
        autoCapitalize="none"
        autoComplete="email"
        {...field('email')}
      />
      <TextField
        label={t('flight_checkout.phone')}
        inputMode="tel"
        autoComplete="tel"
        {...field('phone_number')}
      />
      <Chip
        icon={isSaved ? 'check' : 'bookmark'}
        title={t('flight_checkout.save_traveler')}
        selected={isSaved}
        onPress={() => set({ isSaved: !isSaved })}
        style={styles.tick}
      />
    </Card>
  );
}

/**
 * The two halves share the row evenly, and minWidth 0 lets them shrink below the width of their
 * content, so that a long name doesn't push its neighbour out.
 */
const styles = StyleSheet.create({
  card: { gap: space.l },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  grow: { flex: 1 },
  pair: { flexDirection: 'row', gap: space.m },
  half: { flex: 1, minWidth: 0 },
  group: { gap: 6 },
  tick: { alignSelf: 'flex-start' },
});
