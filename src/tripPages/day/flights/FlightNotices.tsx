import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { flightTimes } from '@/offers/flights/flightTimes';
import type { FlightStatus } from '@/records/trip';

import type { DayPage } from '../day.types';
import { flightNews } from './flightNews';
import { flightTexts } from './flightTexts';

interface NoticeProps {
  way: 'arrival' | 'departure';
  number: string | null | undefined;
  status: FlightStatus | null | undefined;
}

function FlightNotice({ way, number: flight, status }: NoticeProps) {
  const t = useTexts(flightTexts);
  const { colors } = useColors();
  const text = t(`trip.${way}_flight_day`);
  const news = flightNews(status, t);
  const times = flightTimes(status ?? {});
  const [fill, edge] =
    way === 'arrival'
      ? [colors.successBackground, colors.success]
      : [colors.dangerBackground, colors.danger];
  return (
    <View
      accessible
      aria-live="polite"
      style={[styles.notice, { backgroundColor: fill, borderColor: edge }]}
    >
      <Icon name="plane" size={20} />
      <View style={styles.words}>
        <Text tinted weight="medium">
          {flight ? t('flight.with_number', { flight, text }) : text}
        </Text>
        {!!times && <Text tinted>{times}</Text>}
        {news && (
          <Text tinted weight="bold" color={news.isBad ? 'errorText' : 'text'}>
            {news.text}
          </Text>
        )}
      </View>
    </View>
  );
}

/** The traveller flies in or out on this day, and what is known of the flight. */
export const FlightNotices = ({ page: { day } }: { page: DayPage }) => (
  <View style={styles.notices}>
    {day.needs_arrival_flight && (
      <FlightNotice
        way="arrival"
        number={day.arrival_flight_no}
        status={day.arrival_flight_status}
      />
    )}
    {day.needs_departure_flight && (
      <FlightNotice
        way="departure"
        number={day.departure_flight_no}
        status={day.departure_flight_status}
      />
    )}
  </View>
);

const styles = StyleSheet.create({
  notices: { gap: space.s },
  notice: {
    flexDirection: 'row',
    gap: space.m,
    padding: space.m,
    borderStartWidth: 4,
    borderRadius: radius.m,
  },
  words: { flex: 1 },
});
