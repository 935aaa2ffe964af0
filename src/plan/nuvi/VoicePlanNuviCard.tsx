/*
 * Shows that a spoken request is being planned, and changes the words below the line once a short
 * trip takes longer than the slow limit.
 */
import { useEffect, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { clock } from '@/platform/clock/clock';

import { NUVI_FLOW_ACTIVITY, NUVI_PLAN_SLOW_MS } from './activity';
import { NuviStatusCard } from './NuviStatusCard';
import { nuviTexts } from './nuviTexts';

type Props = {
  /** Names what is planned. */
  request: string;
  /** It will be written chapter by chapter. */
  isLong: boolean;
  startedAt?: number | null;
};

/** A trip that was asked for by voice and is being planned. */
export function VoicePlanNuviCard({ request, isLong, startedAt }: Props) {
  const t = useTexts(nuviTexts);
  // The time of mounting, held through later renders. It stands in for a start that isn't given,
  // so the limit doesn't move along with each render.
  const [first] = useState(clock.now);
  const slowAt = (startedAt ?? first) + NUVI_PLAN_SLOW_MS;
  const [slow, setSlow] = useState(first >= slowAt);
  // Waits for what is left of the limit: a plan begun 30 seconds ago has 15 of its 45 to go.
  useEffect(() => {
    if (!slow) return clock.after(Math.max(0, slowAt - clock.now()), () => setSlow(true));
  }, [slow, slowAt]);
  if (isLong)
    return (
      <NuviStatusCard
        activity={NUVI_FLOW_ACTIVITY.longPlan}
        line={t('nuvi_plan.long_line_start')}
        sub={t('nuvi_plan.voice_long_sub')}
      />
    );
  return (
    <NuviStatusCard
      activity={NUVI_FLOW_ACTIVITY.plan}
      line={t('nuvi_plan.voice_line', { request })}
      sub={t(slow ? 'nuvi_plan.sub_slow' : 'nuvi_plan.sub_planning')}
    />
  );
}
