import type { PostPlanItem, PostPlanRun, PostPlanStep } from '../../src/records/trip';

/** The checks that follow the planning. How far they are follows from the clock alone. */
export interface PostPlan {
  runId: string;
  begun: number;
  /** How long one step takes. */
  stepTime: number;
  kind: 'plan' | 'replan';
  steps: {
    key: string;
    items: PostPlanItem[];
    days?: number[];
    /** There was nothing to check. */
    skipped?: boolean;
  }[];
  /** Of a replan: what it was asked for. */
  asked?: Pick<PostPlanRun, 'season' | 'month' | 'from_date' | 'to_date'>;
}

/** `days`: those that were written anew; none when no other plan was found for these dates. */
export function replanSteps(
  { month, season }: NonNullable<PostPlan['asked']>,
  days: number[],
): PostPlan['steps'] {
  const anew = days.length > 0;
  return [
    { key: 'plan', items: [{ code: anew ? 'replan_planning' : 'replan_same', month }] },
    {
      key: 'rebuild',
      items: [anew ? { code: 'replan_rebuilt', season } : { code: 'nothing_to_change' }],
      days,
    },
  ];
}

const endOf = ({ begun, stepTime, steps }: PostPlan) =>
  begun + stepTime * steps.filter(({ skipped }) => !skipped).length;

export const isPolishing = (plan: PostPlan | null, now: number) => !!plan && now < endOf(plan);

export function postPlanRun(plan: PostPlan | null, now: number): PostPlanRun | null {
  if (!plan) return null;
  const stepsDone = Math.floor((now - plan.begun) / plan.stepTime);
  const end = endOf(plan);
  const worked = plan.steps.filter(({ skipped }) => !skipped);
  return {
    ...plan.asked,
    run_id: plan.runId,
    kind: plan.kind,
    state: now < end ? 'running' : 'done',
    started_at: new Date(plan.begun).toISOString(),
    finished_at: now < end ? null : new Date(end).toISOString(),
    steps: plan.steps.map((step): PostPlanStep => {
      const { key, items, days, skipped } = step;
      // The app praises each step that is over, so one that checks nothing closes with the run.
      if (skipped) return { key, state: now < end ? 'pending' : 'skipped', items, days: [] };
      const index = worked.indexOf(step);
      if (index > stepsDone) return { key, state: 'pending', items: [], days: [] };
      if (index === stepsDone) return { key, state: 'running', items: [], days: [] };
      return { key, state: 'done', items, days: days ?? [] };
    }),
  };
}
