import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import type { SavedPassenger } from '@/records/booking';

import { PersonCard } from '../travellers/PersonCard';
import { travellerTexts } from '../travellers/travellerTexts';
import { flightCheckoutTexts } from './flightCheckoutTexts';
import { filledFrom, type Traveller } from './travellers';

type Props = {
  traveller: Traveller;
  /** From 1. */
  position: number;
  saved: SavedPassenger[];
  showMissing: boolean;
  onChange: (traveller: Traveller) => void;
  onRemove?: () => void;
  isWaiting: boolean;
};

/** One of those who fly, as it stands in their passport. */
export function TravellerFields({ traveller, position, onChange, ...more }: Props) {
  const t = useTexts(flightCheckoutTexts, travellerTexts);
  const { childAge, gender, isSaved } = traveller;
  const set = (part: Partial<Traveller>) => onChange({ ...traveller, ...part });
  const field = (name: 'born_on' | 'phone_number') => ({
    value: traveller[name],
    onChangeText: (text: string) => set({ [name]: text }),
    error: more.showMissing && !traveller[name] ? t('checkout.missing') : null,
  });
  return (
    <PersonCard
      title={
        childAge === null
          ? t('flight_checkout.traveler_n', { n: position })
          : t('flight_checkout.child_n', { n: position, age: childAge })
      }
      person={traveller}
      onChange={set}
      onChoose={(one) => onChange(filledFrom(traveller, one))}
      {...more}
    >
      <TextField
        label={t('flight_checkout.phone')}
        inputMode="tel"
        autoComplete="tel"
        {...field('phone_number')}
      />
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
      <Chip
        icon={isSaved ? 'check' : 'bookmark'}
        title={t('flight_checkout.save_traveler')}
        selected={isSaved}
        onPress={() => set({ isSaved: !isSaved })}
        style={styles.tick}
      />
    </PersonCard>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.m },
  group: { gap: 6 },
  tick: { alignSelf: 'flex-start' },
});
