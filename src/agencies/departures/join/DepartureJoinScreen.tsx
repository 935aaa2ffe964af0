import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import type { AgencyDeparture, JoinSource } from '@/records/departure';
import { formatTripDates } from '@/trips/words/formatCompactDateRange';

import { brandColor } from '../brandColor';
import { BrandCard } from '../BrandCard';
import { parseDepartureCode } from '../departureCode';
import { departureTexts } from '../departureTexts';
import { JoinActions } from './JoinActions';
import { joinTexts } from './joinTexts';
import { useJoining } from './useJoining';

/** The group trip of an agency, for who may come along. `given` is its code, or a link that holds it. */
export function DepartureJoinScreen({ given, source }: { given: string; source: JoinSource }) {
  const t = useTexts(departureTexts, joinTexts);
  const joining = useJoining(parseDepartureCode(given), source);
  const { departure, problem, tripId } = joining;
  const brand = departure?.brand;
  const agency = brand?.name || t('agency_departure.your_agency');
  const openTrip = () => tripId !== null && router.replace(`/user-trip/${tripId}`);
  return (
    <Screen back title={t('agency_departure.join_title')} contentStyle={styles.page}>
      {!departure && !problem && <Waiting />}
      {brand && <BrandCard brand={brand} />}
      {departure && <About departure={departure} hasJoined={joining.joinedTripId !== null} />}
      {problem && (
        <ErrorNotice
          text={problem.text ?? t(problem.key, { agency })}
          onRetry={departure ? undefined : joining.retry}
        />
      )}
      {departure && (
        <JoinActions
          departure={departure}
          joining={joining}
          agency={agency}
          accent={brandColor(brand?.color)}
          openTrip={openTrip}
        />
      )}
    </Screen>
  );
}

function About({ departure, hasJoined }: { departure: AgencyDeparture; hasJoined: boolean }) {
  const t = useTexts(joinTexts, commonTexts);
  const dates = formatTripDates(useLocale(), departure.start_date, departure.end_date);
  const { days, more_days: more = 0 } = departure;
  return (
    <>
      <View>
        <Text heading size="large" weight="bold">
          {departure.name}
        </Text>
        <Text color="textSecondary">
          {[dates, t('common.days_count', { count: departure.no_of_days })]
            .filter(Boolean)
            .join(' · ')}
        </Text>
      </View>
      {!hasJoined && !!days?.length && (
        <Card style={styles.days}>
          {days.map(({ number, name }) => (
            <Text key={number}>
              <Text weight="bold">{t('agency_departure.day_n', { n: number })}</Text>
              {name ? ` · ${name}` : ''}
            </Text>
          ))}
          {more > 0 && (
            <Text color="textSecondary">{t('agency_departure.more_days', { count: more })}</Text>
          )}
        </Card>
      )}
    </>
  );
}

const Waiting = () => (
  <>
    <Skeleton height={84} />
    <Skeleton height={56} width="70%" />
    <Skeleton height={150} />
  </>
);

const styles = StyleSheet.create({ page: { gap: space.l }, days: { gap: space.s } });
