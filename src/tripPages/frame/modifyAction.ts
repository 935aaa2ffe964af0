import { commonTexts } from '@/core/texts/commonTexts';
import { openModify } from '@/modify/openModify';
import { NUVI } from '@/plan/nuvi/activity';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';

import type { Action } from './ActionMenu';
import type { TripPage } from './tripPage.types';

/** Changes the trip, on its page and on those of its days. */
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
  press: ({ trip }) => trip && openModify(trip.id),
} satisfies Action<TripPage>;
