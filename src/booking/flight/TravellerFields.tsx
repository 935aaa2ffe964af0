import { StyleSheet, View } from 'react-native';

import { dateFormat } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';

import { CheckedField } from '../travellers/CheckedField';
import { PersonCard } from '../travellers/PersonCard';
import { travellerTexts } from '../travellers/travellerTexts';
import type { SavedPassengers } from '../travellers/useSavedPassengers';
import { FAULT_TEXTS, flightCheckoutTexts } from './flightCheckoutTexts';
import { type Asked, bornOn, faultOf, filledFrom, type Traveller } from './travellers';

type Props = {
  traveller: Traveller;
  /** From 1. */
  position: number;
  /** On the day of the flight. Null for an adult. */
  childAge: number | null;
  saved: SavedPassengers;
  /** How often "Pay" was pressed. */
  presses: number;
  /** The field of this traveller to which it led. */
  wanted: Asked | null;
  onChange: (traveller: Traveller) => void;
  onRemove?: () => void;
  isWaiting: boolean;
};

/** One of those who fly, as it stands in their passport. */
export function TravellerFields({ traveller, position, childAge, onChange, ...more }: Props) {
  const t = useTexts(flightCheckoutTexts, travellerTexts);
  const locale = useLocale();
  const { presses, wanted, ...card } = more;
  const { gender, isSaved } = traveller;
  const set = (part: Partial<Traveller>) => onChange({ ...traveller, ...part });
  const wantedOf = (field: Asked) => (field === wanted ? presses : 0);
  const errorOf = (field: Asked) => {
    const fault = presses > 0 && faultOf(traveller, field, locale);
    return fault ? t(FAULT_TEXTS[fault]) : null;
  };
  const born = bornOn(traveller.born_on, locale);
  const isOtherAge = childAge !== traveller.childAge;
  const genderError = errorOf('gender');
  return (
    <PersonCard
      title={
        childAge === null
          ? t('flight_checkout.traveler_n', { n: position })
          : t('flight_checkout.child_n', { n: position, age: childAge })
      }
      person={traveller}
      nameHint={t('flight_checkout.name_hint')}
      onChange={set}
      onChoose={(one) => onChange(filledFrom(traveller, one))}
      errorOf={errorOf}
      wantedOf={wantedOf}
      {...card}
    >
      <CheckedField wanted={wantedOf('phone_number')}>
        <TextField
          label={t('flight_checkout.phone')}
          inputMode="tel"
          autoComplete="tel"
          value={traveller.phone_number}
          onChangeText={(phone_number) => set({ phone_number })}
          error={errorOf('phone_number')}
        />
      </CheckedField>
      <CheckedField wanted={wantedOf('born_on')}>
        <TextField
          label={t('flight_checkout.born_on')}
          placeholder={t('flight_checkout.born_on_form')}
          // The keypad of phone numbers has the signs between the parts of a date.
          inputMode="tel"
          autoComplete="birthdate-full"
          value={traveller.born_on}
          onChangeText={(born_on) => set({ born_on })}
          error={errorOf('born_on')}
          hint={[born && longDate(locale, born), isOtherAge && t('flight_checkout.age_counts')]
            .filter(Boolean)
            .join('\n')}
        />
      </CheckedField>
      <CheckedField wanted={wantedOf('gender')}>
        <View style={styles.group}>
          <Text size="small" weight="medium" color="textSecondary">
            {t('flight_checkout.gender')}
          </Text>
          <View style={styles.pair} role="radiogroup" aria-label={t('flight_checkout.gender')}>
            <Chip
              role="radio"
              title={t('flight_checkout.gender_f')}
              selected={gender === 'f'}
              onPress={() => set({ gender: 'f' })}
            />
            <Chip
              role="radio"
              title={t('flight_checkout.gender_m')}
              selected={gender === 'm'}
              onPress={() => set({ gender: 'm' })}
            />
          </View>
          {genderError && (
            <Text size="small" color="errorText">
              {genderError}
            </Text>
          )}
        </View>
      </CheckedField>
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

/** 03/04 is read in one of two ways: the month in words shows which. */
const longDate = (locale: string, date: string) =>
  dateFormat(locale, { day: 'numeric', month: 'long', year: 'numeric' }).format(new Date(date));

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.m },
  group: { gap: 6 },
  tick: { alignSelf: 'flex-start' },
});
