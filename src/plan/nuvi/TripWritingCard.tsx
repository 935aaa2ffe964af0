/*
 * Picks the status card for a trip in the making: fixed words for a short one, chapter counts
 * worked out from its sections for a long one.
 */
import { useTexts } from '@/core/texts/useTexts';
import type { Trip } from '@/records/trip';
import { isLongTrip } from '@/trips/facts/tripStructure';

import { NUVI_FLOW_ACTIVITY } from './activity';
import { longPlanLines, longPlanProgress } from './longPlan';
import { NuviStatusCard } from './NuviStatusCard';
import { nuviTexts } from './nuviTexts';

/** For the page of a trip that is still being written: how far the assistant is. */
export function TripWritingCard({ trip }: { trip: Trip }) {
  const t = useTexts(nuviTexts);
  if (!isLongTrip(trip))
    return (
      <NuviStatusCard
        activity={NUVI_FLOW_ACTIVITY.plan}
        line={t('nuvi_plan.line_planning')}
        sub={t('nuvi_plan.sub_planning')}
      />
    );
  // `progress` is null while no chapter is open. The `&&` below keeps it null; spreading it
  // regardless would make an object with just the note, and the card would draw that.
  const { line, sub, progress } = longPlanLines(longPlanProgress(trip), t);
  return (
    <NuviStatusCard
      activity={NUVI_FLOW_ACTIVITY.longPlan}
      line={line}
      sub={sub}
      progress={progress && { ...progress, note: t('nuvi_plan.map_note') }}
    />
  );
}
