import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { useAuth } from '@/core/session/useAuth';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { lateView } from '@/core/ui/lateView';

import { type PlannerFailure, plannerFailureText } from './plannerFailure';
import { planTexts } from './planTexts';

const ImportNotice = lateView(() =>
  import('./import/ImportNotice').then((file) => file.ImportNotice),
);

type Props = { failure: PlannerFailure; onRetry?: () => void };

/** Why there is no trip yet, and what to do about it. */
export function PlannerNotice({ failure, onRetry }: Props) {
  const t = useTexts(planTexts);
  const { user } = useAuth();
  if (failure.kind === 'import') return <ImportNotice error={failure.error} />;
  const text = plannerFailureText(failure, t);
  // A limit that an account lifts is no error.
  if (failure.kind === 'upgrade_required' && canSignInToLiftLimits(user))
    return <SignInPrompt text={text} />;
  const mayPass = failure.kind === 'network' || failure.kind === 'unknown';
  return <ErrorNotice text={text} onRetry={mayPass ? onRetry : undefined} />;
}
