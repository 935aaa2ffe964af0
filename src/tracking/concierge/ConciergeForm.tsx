import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Stepper } from '@/core/ui/Stepper';
import { TextField } from '@/core/ui/TextField';
import { isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import { DateRangeField } from '@/offers/fields/DateRangeField';
import { MOST_ADULTS } from '@/offers/fields/party';
import { partyTexts } from '@/offers/fields/partyTexts';

import { setupTexts } from '../trip/setupTexts';
import type { ConciergeValues } from './conciergeAddress';
import { conciergeTexts } from './conciergeTexts';

type Props = {
  initial: ConciergeValues;
  busy: boolean;
  problem: string | null;
  onSubmit: (values: ConciergeValues) => void;
};

export function ConciergeForm({ initial, busy, problem, onSubmit }: Props) {
  const t = useTexts(conciergeTexts, setupTexts, partyTexts);
  const [query, setQuery] = useState(initial.query);
  const [from, setFrom] = useState<FieldPlace>({ text: initial.origin });
  const [startDate, setStartDate] = useState(initial.startDate);
  const [adults, setAdults] = useState(initial.adults);
  const [isMissing, setIsMissing] = useState(false);

  function submit(): void {
    const wish = query.trim();
    setIsMissing(!wish);
    if (!wish) return;
    // Where one is now is what is taken without any words.
    const origin = isCurrentLocation(from) ? '' : from.text.trim();
    onSubmit({ query: wish, origin, startDate, adults });
  }

  return (
    <Card style={styles.form}>
      <TextField
        label={t('trip_concierge.query')}
        placeholder={t('trip_concierge.input_placeholder')}
        value={query}
        onChangeText={setQuery}
        multiline
        numberOfLines={3}
        editable={!busy}
        error={isMissing ? t('trip_concierge.query_required') : null}
      />
      <PlaceField
        label={t('trip_trackings.origin')}
        placeholder={t('trip_trackings.origin_hint')}
        icon="plane"
        types="flights"
        allowsCurrentLocation
        value={from}
        onChange={setFrom}
        disabled={busy}
      />
      <DateRangeField
        oneWay
        start={startDate}
        end=""
        onChange={({ start }) => setStartDate(start)}
        startLabel={t('trip_concierge.start_date_label')}
        endLabel=""
        disabled={busy}
      />
      <Stepper
        label={t('party.adults')}
        value={adults}
        least={1}
        most={MOST_ADULTS}
        onChange={setAdults}
      />
      {!!problem && <ErrorNotice text={problem} />}
      <Button
        wide
        icon="sparkles"
        title={t('trip_concierge.start_button')}
        busy={busy}
        onPress={submit}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
