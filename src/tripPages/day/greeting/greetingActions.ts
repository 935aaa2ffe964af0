import type { IconName } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import type { TripStop } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';

import type { DayPage } from '../day.types';

interface Greeted {
  page: DayPage;
  stop: TripStop;
}

interface GreetingAction {
  id: 'viewDetails' | 'commentRecommend' | 'findSomethingToDo';
  icon: IconName;
  when: (greeted: Greeted) => boolean;
  run: (greeted: Greeted) => void;
}

/** A traveller's own place has no page. */
const placePage = ({ share_token }: TripStop): string | null =>
  share_token ? `/destination/${encodeURIComponent(share_token)}` : null;

const SEARCH = '/(tabs)/search';

/** The day may have been loaded anew since. */
const indexOfStop = ({ day }: DayPage, stop: TripStop): number =>
  (day.destinations ?? []).findIndex((other) => stopKeyOf(other) === stopKeyOf(stop));

/** What a traveller can do at a sight, in the order in which it is offered. */
export const greetingActions: GreetingAction[] = [
  {
    id: 'viewDetails',
    icon: 'info',
    when: () => true,
    run({ page, stop }) {
      const path = page.isCutOff ? null : placePage(stop);
      if (path) pushOnce(path);
      else page.showStop(indexOfStop(page, stop));
    },
  },
  {
    id: 'commentRecommend',
    icon: 'message',
    when: ({ page, stop }) => !page.isCutOff && !!placePage(stop),
    run: ({ stop }) => void pushOnce(`${placePage(stop)}?focus=comments`),
  },
  {
    id: 'findSomethingToDo',
    icon: 'compass',
    when: ({ page }) => !page.isCutOff,
    run({ stop: { name, latitude, longitude } }) {
      const near = { destination: name, latitude, longitude };
      const params = Object.entries({ tab: 'activities', autoSubmit: true, ...near })
        .filter(([, value]) => value != null && value !== '')
        .map(([key, value]) => [key, String(value)]);
      pushOnce({ pathname: SEARCH, params: Object.fromEntries(params) });
    },
  },
];
