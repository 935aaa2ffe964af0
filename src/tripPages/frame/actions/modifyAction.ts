import { commonTexts } from '@/core/texts/commonTexts';
import { openModify } from '@/modify/openModify';
import { NUVI } from '@/plan/nuvi/activity';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';

import type { Action, ActionPage } from './action.types';

/** Changes the trip, and begins with the day that is shown. */
export const modifyAction = {
  key: 'modify',
  icon: 'edit',
  when: ({ isOwner }) => isOwner,
  // The assistant's checks would be overtaken.
  disabled: ({ postPlan }) => postPlan.locked,
  label: ({ postPlan }) =>
    postPlan.locked
      ? postPlanTexts.t('post_plan.locked_hint', { name: NUVI })
      : commonTexts.t('common.edit'),
  press: ({ trip, day }) => trip && openModify(trip.id, day && dayNumberOf(day, allDaysOf(trip))),
} satisfies Action<ActionPage>;
