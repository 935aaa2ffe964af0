/*
 * Turns the reason a day could not be loaded into words and into a whole-screen state with the
 * matching way on. The hook maps the reason to one sentence, and the view adds an icon, a title
 * and actions. The hook can also be used alone, for a notice above a day that is still on the
 * screen, and so it accepts null.
 */
import { router } from 'expo-router';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { overviewTexts } from '@/trips/overview/overviewTexts';
import type { TripAddress } from '@/trips/overview/tripSource';
import { planTexts } from '@/trips/plan/planTexts';
import { tripPath } from '@/trips/tripPath';

import type { DayProblem } from './dayLoader';
import { dayTexts } from './dayTexts';
import { loadErrorMessage } from './loadErrorMessage';

/** What to say about a failed load. */
export function useDayProblemText(problem: DayProblem | null): string {
  const t = useTexts(dayTexts, planTexts, overviewTexts);
  // No problem at all gives `undefined` through `?.` and so an empty text. There is no default
  // case: with strict null checks a new reason without its own case no longer compiles.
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

type Props = {
  problem: DayProblem;
  trip: TripAddress;
  onRetry: () => void;
  /** Leaves the day. */
  onBack: () => void;
};

/** Why there is no day on the screen, and the way on. */
export function DayProblemView({ problem, trip: { id, type }, onRetry, onBack }: Props) {
  const t = useTexts(dayTexts, overviewTexts, commonTexts);
  const text = useDayProblemText(problem);
  const back = { title: t('common.back'), onPress: onBack };
  if (problem.reason === 'signedOut') return <EmptyState icon="lock" title={text} action={back} />;
  if (problem.reason === 'notFound') {
    // Needs a trip id and a trip that is not public. With it, opening the trip becomes the main
    // action and going back the second; without it, going back is the main one and there is no
    // second.
    const toTrip =
      id && type !== 'public_trip'
        ? { title: t('day.open_trip'), onPress: () => router.replace(tripPath({ id, type })) }
        : null;
    return (
      <EmptyState
        icon="calendar"
        title={text}
        text={t('day.not_found_text')}
        action={toTrip ?? back}
        secondAction={toTrip ? back : undefined}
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
      secondAction={back}
    />
  );
}
