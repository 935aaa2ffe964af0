import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { frameTexts } from '../frame/frameTexts';
import { SignedOutView } from '../frame/SignedOutView';
import type { TripAddress } from '@/records/tripAddress';
import { planTexts } from '@/plan/planTexts';
import { tripPath } from '@/trips/facts/tripPath';

import type { DayProblem } from '@/trips/open/dayLoader';
import { dayTexts } from './dayTexts';
import { loadErrorMessage } from '@/core/client/loadErrorMessage';
import { router } from '@/core/ui/router';

/** What to say about a failed load. */
export function useDayProblemText(problem: DayProblem | null): string {
  const t = useTexts(dayTexts, planTexts, frameTexts);
  switch (problem?.reason) {
    case undefined:
      return '';
    case 'notFound':
      return t('trip.day_itinerary_not_found');
    case 'signedOut':
      return t('trip.sign_in_to_view');
    case 'notSaved':
      return t('day.not_saved');
    case 'failed':
      return loadErrorMessage(problem.error, t, t('trip.day_itinerary_not_found'));
  }
}

type Props = { problem: DayProblem; trip: TripAddress; onRetry: () => void };

/** Why there is no day on the screen, and the way on. */
export function DayProblemView({ problem, trip: { id, type }, onRetry }: Props) {
  const t = useTexts(dayTexts, frameTexts, commonTexts);
  const text = useDayProblemText(problem);
  const toMyTrips = { title: t('my_trips.title'), onPress: () => router.replace('/my-trips') };
  if (problem.reason === 'signedOut') return <SignedOutView elsewhere={toMyTrips} />;
  if (problem.reason === 'notFound') {
    const toTrip = id &&
      type !== 'public_trip' && {
        title: t('day.open_trip'),
        onPress: () => router.replace(tripPath({ id, type })),
      };
    return (
      <EmptyState
        icon="calendar"
        title={text}
        text={t('day.not_found_text')}
        action={toTrip || toMyTrips}
      />
    );
  }
  const lost = problem.reason === 'notSaved';
  return (
    <EmptyState
      icon={lost ? 'offline' : 'error'}
      title={t(lost ? 'common.offline' : 'trip.oops')}
      text={text}
      action={{ title: t('common.retry'), icon: 'refresh', onPress: onRetry }}
    />
  );
}
