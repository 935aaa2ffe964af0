import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import { resolveCurrentCity } from '@/core/location/currentCity';
import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { PlaceField } from '@/maps/places/PlaceField';
import { partyOf } from '@/offers/fields/party';
import { PassengersField } from '@/offers/fields/PassengersField';
import type { Party } from '@/records/flightOffer';
import type { Trip } from '@/records/trip';

import type { Departure } from './createTripTrackings';
import { setupTexts } from './setupTexts';

type Props = {
  trip: Pick<Trip, 'no_of_adults' | 'no_of_kids' | 'children_ages'>;
  /** What is known already. */
  origin: string;
  busy: boolean;
  problem: string | null;
  onStart: (from: Departure) => void;
};

/** Asks from where one leaves, and with whom: all that a trip doesn't say of its flights. */
export function SetupForm({ trip, origin, busy, problem, onStart }: Props) {
  const t = useTexts(setupTexts);
  const [from, setFrom] = useState<FieldPlace>({ text: origin });
  const [chosen, setParty] = useState<Party | null>(null);
  // It becomes that of the trip, whose travelers may be others by now.
  const party = chosen ?? partyOf(trip.no_of_adults, trip.no_of_kids, trip.children_ages);
  const [isLocating, setIsLocating] = useState(!origin);

  useEffect(() => {
    if (origin) return;
    return whileCurrent((isCurrent) => {
      void resolveCurrentCity().then((city) => {
        if (!isCurrent()) return;
        setIsLocating(false);
        // What was typed meanwhile stays.
        if (city) setFrom((typed) => (typed.text ? typed : { text: city }));
      });
    });
  }, [origin]);

  /** The words for "here" name no city: they give way to it, or to nothing. */
  async function choose(place: FieldPlace): Promise<void> {
    setFrom(place);
    const { latitude, longitude } = place;
    if (!isCurrentLocation(place) || latitude === undefined || longitude === undefined) return;
    const text = await resolveCurrentCity({ latitude, longitude });
    setFrom((now) => (now === place ? { text, latitude, longitude } : now));
  }

  const { text, latitude, longitude } = from;
  const city = isCurrentLocation(from) ? '' : text.trim();
  return (
    <Card style={styles.form}>
      <Text heading size="title" weight="bold">
        {t('trip_trackings.needs_input_title')}
      </Text>
      <Text color="textSecondary">{t('trip_trackings.needs_input_hint')}</Text>
      <PlaceField
        label={t('trip_trackings.origin')}
        placeholder={t(
          isLocating ? 'trip_trackings.resolving_location' : 'trip_trackings.origin_hint',
        )}
        icon="plane"
        types="flights"
        allowsCurrentLocation
        value={from}
        onChange={(place) => void choose(place)}
        disabled={busy}
      />
      <PassengersField party={party} onChange={setParty} disabled={busy} />
      {!!problem && <ErrorNotice text={problem} />}
      <Button
        wide
        icon="bell"
        title={t('trip_trackings.search_offers')}
        busy={busy}
        disabled={!city}
        onPress={() => onStart({ origin: city, latitude, longitude, party })}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ form: { gap: space.m } });
