import { useAuth } from '@/core/session/useAuth';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

import { type PlannerFailure, plannerFailureText } from './plannerFailure';
import { planTexts } from './planTexts';

type Props = { failure: PlannerFailure; onRetry: () => void };

/** Why there is no trip yet, and what to do about it. */
export function PlannerNotice({ failure, onRetry }: Props) {
  const t = useTexts(planTexts);
  const { user } = useAuth();
  const text = plannerFailureText(failure, t);
  // A limit that an account lifts is no error.
  if (failure.kind === 'upgrade_required' && canSignInToLiftLimits(user))
    return <Banner text={text} />;
  const mayPass = failure.kind === 'network' || failure.kind === 'unknown';
  return <ErrorNotice text={text} onRetry={mayPass ? onRetry : undefined} />;
}
