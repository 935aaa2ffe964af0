import { useState } from 'react';

import {
  MOST_TOUR_ADULTS,
  MOST_TOUR_CHILDREN,
  packageAddress,
  type PackageQuery,
  USUAL_TOUR_AGE,
} from '@/agencies/client/packageQuery';
import { searchPackages } from '@/agencies/client/packageCalls';
import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { isolated } from '@/core/texts/isolated';
import { SUPPORTED_LOCALES } from '@/core/texts/locales';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';
import { dialog } from '@/core/ui/dialog';
import { PickerField } from '@/core/ui/PickerField';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { PassengersField } from '@/offers/fields/PassengersField';
import { calculateDuration } from '@/trips/facts/tripDates';
import { formatDate } from '@/trips/words/formatDate';
import { withPlainDigits } from '@/wording/plainDigits';

import { searchTexts } from '../criteria/searchTexts';
import { packageFormTexts } from './packageFormTexts';
import type { SearchFormProps } from './searchForm.types';
import { SearchFormFrame } from './SearchFormFrame';

const languages = SUPPORTED_LOCALES.map(({ code, nativeName }) => ({
  value: code,
  label: nativeName,
}));

const tripsOf = async (userId: number | undefined) =>
  userId ? ((await searchPackages({}))?.my_trips ?? []) : [];

/** What a tour of a local agency should be like. */
export function PackageForm({ onFound, ...frame }: SearchFormProps) {
  const t = useTexts(packageFormTexts, searchTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const { data: trips } = useLoaded(tripsOf, user?.id);
  const [place, setPlace] = useState({ text: '' });
  const [dates, setDates] = useState({ start: '', end: '' });
  const [party, setParty] = useState({ adults: 2, children: [] as number[] });
  const [language, setLanguage] = useState(locale);
  const [budget, setBudget] = useState('');

  const search = (query: PackageQuery) =>
    onFound({ pathname: '/search/package-results', params: packageAddress(query) });

  function submit(): void {
    const where = place.text.trim();
    if (!where)
      return dialog.notice(t('package_search.needs_place'), t('package_search.enter_place'));
    search({
      place: where,
      language,
      budget: Number(budget),
      start_on: dates.start,
      days: calculateDuration(dates.start, dates.end),
      adults: party.adults,
      ages: party.children,
    });
  }
  return (
    <SearchFormFrame
      {...frame}
      problem={null}
      button={{ title: t('package_search.submit'), onPress: submit }}
    >
      <Text color="textSecondary">{t('package_search.subtitle')}</Text>
      {!!trips?.length && (
        <ChipRow title={t('package_search.from_my_trips')}>
          {trips.map(({ id, name, from_date }) => (
            <Chip
              key={id}
              icon="plane"
              title={[name, formatDate(from_date, { year: undefined }, () => locale)]
                .flatMap((part) => (part ? isolated(part) : []))
                .join(' · ')}
              onPress={() => search({ trip: id })}
            />
          ))}
        </ChipRow>
      )}
      <PlaceField
        label={t('package_search.where')}
        placeholder={t('package_search.where_placeholder')}
        icon="pin"
        types="destinations"
        needsPosition={false}
        value={place}
        onChange={setPlace}
      />
      <DateRangeField
        {...dates}
        onChange={setDates}
        startLabel={t('package_search.start_date')}
        endLabel={t('package_search.end_date')}
      />
      <Text size="small" color="textSecondary">
        {t('package_search.flexible')}
      </Text>
      <PassengersField
        party={party}
        onChange={setParty}
        mostAdults={MOST_TOUR_ADULTS}
        mostChildren={MOST_TOUR_CHILDREN}
        usualAge={USUAL_TOUR_AGE}
        note={t('package_search.travelers_sheet.note')}
      />
      <PickerField
        label={t('package_search.language')}
        options={languages}
        value={language}
        onChange={setLanguage}
      />
      <TextField
        label={t('package_search.budget')}
        keyboardType="number-pad"
        value={budget}
        onChangeText={(text) => setBudget(withPlainDigits(text).replace(/\D/g, '').slice(0, 6))}
      />
    </SearchFormFrame>
  );
}
