import { type Action, ActionMenu } from '../frame/ActionMenu';
import { openModify } from '@/modify/openModify';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';

import { modifyAction } from '../frame/modifyAction';
import { shareAction } from '../frame/shareAction';
import { searchAction } from '../frame/searchAction';
import type { BlockProps } from '../frame/tripPage.types';
import type { DayPage } from './day.types';

/** The menu of a day, which shows as soon as it has something. A new action is a new line here. */
const dayActions: Action<DayPage>[] = [
  {
    ...modifyAction,
    press: ({ trip, day }) => trip && openModify(trip.id, dayNumberOf(day, allDaysOf(trip))),
  },
  shareAction,
  searchAction,
];

export const DayMenu = ({ page, buttonKind }: BlockProps<DayPage>) => (
  <ActionMenu page={page} buttonKind={buttonKind} actions={dayActions} />
);
