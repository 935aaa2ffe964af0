import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { formatMoney } from '@/core/texts/format';
import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { pushOnce } from '@/core/ui/pushOnce';
import { joinInReadingOrder } from '@/core/ui/readingOrder';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { flightTexts } from '@/offers/flights/flightTexts';
import { type Amount, readAmount } from '@/offers/readAmount';
import type { FoundFlight, TripConciergeRun } from '@/records/conciergeRun';
import { formatCompactDateRange } from '@/trips/words/formatCompactDateRange';

import { TripPrices } from '../trip/TripPrices';
import { conciergeTexts } from './conciergeTexts';

const UNKNOWN = '—';

/** What the concierge has found: the trip, its offers, and the prices that are tracked now. */
export function RunResult({ run }: { run: TripConciergeRun }) {
  const t = useTexts(conciergeTexts, flightTexts, commonTexts);
  const locale = useLocale();
  const { trip, user_trip_preference_id: tripId, from_date: from, to_date: to } = run;
  const flights = run.flight_results ?? [];
  const hotels = run.hotel_results ?? [];
  const price = (amount: Amount, currency = 'USD') => {
    const value = readAmount(amount);
    return value === null ? UNKNOWN : formatMoney(locale, value, currency);
  };
  const routeOf = ({ validatingAirlineCodes: airlines, itineraries }: FoundFlight) => {
    const { departure, arrival } = itineraries?.[0] ?? {};
    const ends = [departure?.iataCode, arrival?.iataCode];
    const route = ends.every(Boolean) && joinInReadingOrder(ends);
    return [airlines?.join(', '), route].filter(Boolean).join(' · ');
  };
  const facts = [
    trip?.region,
    trip?.no_of_days && t('common.days_count', { count: trip.no_of_days }),
    from && formatCompactDateRange(from, to ?? from, locale),
  ];
  return (
    <>
      {trip && (
        <RowGroup title={t('trip_concierge.result_title')}>
          <Row
            icon="map"
            title={trip.name || trip.region || ''}
            text={facts.flatMap((fact) => (fact ? isolated(fact) : [])).join(' · ')}
            note={run.needs_input ? { text: t('trip_concierge.needs_origin') } : undefined}
            opens={!!tripId}
            onPress={tripId ? () => void pushOnce(`/user-trip/${tripId}`) : undefined}
          />
        </RowGroup>
      )}
      {flights.length > 0 && (
        <RowGroup title={t('trip_concierge.flights_title')}>
          {flights.map((flight, i) => (
            <Row
              key={i}
              icon="plane"
              title={routeOf(flight)}
              text={
                flight.itineraries?.[0]?.stops
                  ? t('flight.stops', { count: flight.itineraries[0].stops })
                  : t('trip_concierge.stops_direct')
              }
              value={price(flight.price?.grandTotal, flight.price?.currency)}
            />
          ))}
        </RowGroup>
      )}
      {hotels.length > 0 && (
        <RowGroup title={t('trip_concierge.hotels_title')}>
          {hotels.map(({ hotelId, name, rating, price: cost }) => (
            <Row
              key={hotelId}
              icon="hotel"
              title={name}
              text={'★'.repeat(Math.max(0, Math.round(rating ?? 0)))}
              value={price(cost?.total, cost?.currency)}
            />
          ))}
        </RowGroup>
      )}
      {!!run.trackings?.length && (
        <View style={styles.trackings}>
          <Text heading size="small" weight="bold" color="textSecondary">
            {t('trip_concierge.trackings_title')}
          </Text>
          <Text size="small" color="textSecondary">
            {t('trip_concierge.trackings_hint')}
          </Text>
          <TripPrices
            trip={{ price_trackings: run.trackings }}
            onPress={() => void pushOnce('/search/price-tracking')}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ trackings: { gap: space.s } });
