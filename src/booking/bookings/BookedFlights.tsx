/*
 * Shows the flights of each way of a booking, one row per flight with its number and hours. A date
 * goes above a flight only where it leaves on another day than the flight before it in the same
 * way, so each way begins with a date and a connection on the same day doesn't repeat it.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { flightTimes } from '@/offers/flights/flightTimes';
import type { FlightItinerary, FlightSegment } from '@/records/flightOffer';
import { formatDate } from '@/trips/words/formatDate';

/**
 * Cuts the day out of the text instead of parsing it, so it stays the day at the airport whatever
 * zone the phone is in: "2030-05-01T18:10:00+01:00" gives "2030-05-01".
 */
const dayOf = ({ departure }: FlightSegment) => departure.at.slice(0, 10);

/** What one has to know at the airport: each flight's number, and its hours there. */
export function BookedFlights({ ways }: { ways: FlightItinerary[] }) {
  const locale = useLocale();
  return ways.map(({ segments }, way) => (
    <View key={way} style={styles.way}>
      {segments.map((flight, i) => (
        <View key={i}>
          {(i === 0 || dayOf(flight) !== dayOf(segments[i - 1])) && (
            <Text weight="medium">
              {formatDate(dayOf(flight), { weekday: 'short' }, () => locale)}
            </Text>
          )}
          <View accessible style={styles.flight}>
            <Text color="textSecondary">{`${flight.carrierCode}\u00a0${flight.number}`}</Text>
            <Text>{flightTimes(flight)}</Text>
          </View>
        </View>
      ))}
    </View>
  ));
}

const styles = StyleSheet.create({
  way: { gap: space.xs },
  flight: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: space.s,
  },
});
