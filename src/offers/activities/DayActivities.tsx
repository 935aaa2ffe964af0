/*
 * Shows the activities on offer for a day as a row of cards that grows while it is scrolled. The
 * page of the day becomes a question, the question opens a list, and the state of that list
 * decides what is drawn: a banner, a skeleton, an error or the cards. The search itself starts in
 * an effect, once there is a position, a date and a network. Where nothing can be offered, the
 * whole block disappears together with its heading.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage, isNetworkError } from '@/core/client/networkErrors';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { CardRow, CardRowSkeleton } from '@/core/ui/CardRow';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTablet } from '@/core/ui/useLayout';
import { useNetworkState } from '@/core/ui/useNetworkState';
import type { DayCardPage } from '@/trips/cardPage.types';

import { ownDay } from '../joinDays';
import { ActivityCard } from './ActivityCard';
import { activitiesFor, activityQuestion, dayActivities } from './activitySearch';
import { activityTexts } from './activityTexts';

type Props = { page: DayCardPage; onBook?: () => void };

/** Tours and tickets near where the day ends, to be booked with partners. */
export function DayActivities({ page, onBook }: Props) {
  const t = useTexts(activityTexts);
  const question = activityQuestion(page, useLocale(), page.today);
  // Prices come written in the traveller's currency.
  const currency = useAuth().user?.preferred_currency;
  // The currency stands beside the question although activitiesFor isn't given it: the same
  // question has differently written prices in another currency.
  const list = dayActivities.open(page, [question, currency], () => activitiesFor(question));
  const { items, step, error } = useStore(list);
  const { online } = useNetworkState();
  const cardWidth = useTablet().isTablet ? 280 : 240;
  const joins = ownDay(page);
  // The date is null for a day more than a year ahead, the position when the last stop has none.
  // Either one keeps the search from starting and brings up its own banner below.
  const canSearch = !!question.position && !!question.date;
  // Runs again when online changes, so a search that had to wait offline begins once the network
  // is back.
  useEffect(() => {
    if (canSearch && online) void list.begin();
  }, [list, canSearch, online]);

  const isTooFar = failureOf(error).data.error_type === 'location_too_far';
  // An empty result and a place that is too far off are no errors to the traveller, and trying
  // again would not help. These returns have to stay below the hooks, which must run on each
  // render.
  if (step === 'found' && !items.length) return null;
  if (step === 'failed' && isTooFar) return null;
  // A list that is new while online already shows the skeleton, because the first render comes
  // before the effect has begun the search. The skeleton is 50 higher where cards also carry a
  // join button. Cards don't depend on the step, so those already loaded stay visible beside a
  // later error.
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {t('day_activities.title')}
      </Text>
      {!canSearch && !items.length && (
        <Banner
          text={t(
            question.position ? 'day_activities.invalid_date' : 'day_activities.no_coordinates',
          )}
        />
      )}
      {canSearch && step === 'new' && !online && (
        <Banner icon="cloud-off" text={t('day_activities.offline_error')} />
      )}
      {((canSearch && step === 'new' && online) || step === 'loading') && (
        <CardRowSkeleton
          label={t('day_activities.loading')}
          cardWidth={cardWidth}
          height={joins ? 345 : 295}
        />
      )}
      {step === 'failed' && (
        <ErrorNotice
          text={
            isNetworkError(error)
              ? t('day_activities.offline_error')
              : getNetworkErrorMessage(error, t('day_activities.search_failed'))
          }
          retryLabel={t('day_activities.retry')}
          onRetry={() => void list.begin()}
        />
      )}
      {items.length > 0 && (
        <CardRow
          items={items}
          keyOf={({ id }) => id}
          cardWidth={cardWidth}
          card={(activity) => <ActivityCard activity={activity} joins={joins} onBook={onBook} />}
          onNearEnd={() => void list.grow()}
          isGrowing={step === 'growing'}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ block: { gap: space.m } });
