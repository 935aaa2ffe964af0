/*
 * Shows one of two banners, which differ in their title and text but share the icon. The
 * overview's `isLong` alone decides which, and no state is kept here.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { nuviTexts } from '@/trips/plan/nuvi/nuviTexts';

import type { Overview } from '../overview.types';

/** What the assistant is doing while the trip is written. */
export function AssistantPanel({ overview }: { overview: Overview }) {
  const t = useTexts(nuviTexts);
  return overview.isLong ? (
    <Banner icon="sparkles" title={t('nuvi_plan.long_line_start')} text={t('nuvi_plan.long_sub')} />
  ) : (
    <Banner
      icon="sparkles"
      title={t('nuvi_plan.line_planning')}
      text={t('nuvi_plan.sub_planning')}
    />
  );
}
