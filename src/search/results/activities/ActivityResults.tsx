import { useState } from 'react';

import { isolated } from '@/core/texts/isolated';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { growingList } from '@/core/tools/growingList';
import { ActivityCard } from '@/offers/activities/ActivityCard';
import type { Activity } from '@/records/activity';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { activityFormRoute } from '../../criteria/activityResultsRoute';
import type { ForTrip } from '../../criteria/forTrip';
import { type ActivitySearch, searchActivities } from '../../criteria/searchActivities';
import { FoundResults } from '../FoundResults';
import { JoinedTrip } from '../JoinedTrip';
import { ResultsList } from '../ResultsList';
import { activityResultTexts } from './activityResultTexts';

type Props = {
  search: ActivitySearch;
  /** What the form has found. Without them the search is made here. */
  offers?: Activity[];
  forTrip?: ForTrip;
  /** Beside its form, without a frame of its own. */
  embedded?: boolean;
  /** The number of the activity that the list begins with, and then of the first in sight. */
  place?: number;
  onPlace?: (place: number) => void;
};

/** What there is to do, in the order in which it was asked for. */
export function ActivityResults({ search, offers, forTrip, embedded, place, onPlace }: Props) {
  const t = useTexts(activityResultTexts);
  const locale = useLocale();
  const [list] = useState(() =>
    growingList<Activity, null>(
      async () => ({ items: await searchActivities(search), next: null }),
      offers,
    ),
  );
  const { location, start_date, end_date } = search;
  const dates = start_date && formatPlanDates({ from_date: start_date, to_date: end_date }, locale);
  return (
    <FoundResults
      embedded={embedded}
      list={list}
      title={t('activity.search_result')}
      subtitle={[location && isolated(location), dates].filter(Boolean).join(' · ')}
      searching={{ text: t('activity.searching'), cardHeight: 320 }}
      nothing={{
        icon: 'ticket',
        title: t('activity.no_activities_found'),
        text: t('activity.adjust_search_criteria'),
      }}
      form={{
        route: activityFormRoute(search),
        title: t('activity.search'),
        isBehind: !!offers,
      }}
    >
      {(found) => (
        <JoinedTrip forTrip={forTrip}>
          {(joins) => (
            <ResultsList
              offers={found}
              keyOf={({ id }) => String(id)}
              card={(activity) => <ActivityCard large activity={activity} joins={joins} />}
              heading={t('activity.activities_found', { count: found.length })}
              searching={false}
              place={place}
              onPlace={onPlace}
            />
          )}
        </JoinedTrip>
      )}
    </FoundResults>
  );
}
