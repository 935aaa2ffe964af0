import { useEffect, useRef, useState } from 'react';

import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { useAuth } from '@/core/session/useAuth';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { lateView } from '@/core/ui/lateView';
import { useAfterSheet } from '@/core/ui/useAfterSheet';

import { type PlannerFailure, plannerFailureOf, plannerFailureText } from './plannerFailure';
import { planTexts } from './planTexts';

const ImportNotice = lateView(() =>
  import('./import/ImportNotice').then((file) => file.ImportNotice),
);

type Props = { failure: PlannerFailure; onRetry?: () => void };

/** Goes with the guest: whoever signs in gets what the limit kept from them. */
function GuestLimit({ text, onRetry }: { text: string; onRetry?: () => void }) {
  const { user } = useAuth();
  const afterSheet = useAfterSheet();
  // That of the press would still take the traveller for a guest.
  const present = useRef(onRetry);
  useEffect(() => void (present.current = onRetry));
  if (!canSignInToLiftLimits(user)) return null;
  // What became of the guest's trips is told first.
  const goOn = () => void dialog.answered().then(() => present.current?.());
  return <SignInPrompt text={text} onSuccess={() => afterSheet(goOn)} />;
}

/** Why there is no trip yet, and what to do about it. */
export function PlannerNotice({ failure, onRetry }: Props) {
  const t = useTexts(planTexts);
  const { user } = useAuth();
  const [isGuests] = useState(() => canSignInToLiftLimits(user));
  const known = failure.kind === 'import' ? plannerFailureOf(failure.error) : failure;
  const text = plannerFailureText(known, t);
  // A limit that an account lifts is no error.
  if (known.kind === 'upgrade_required' && isGuests)
    return <GuestLimit text={text} onRetry={onRetry} />;
  if (failure.kind === 'import' && known.kind !== 'upgrade_required')
    return <ImportNotice error={failure.error} />;
  const mayPass = known.kind === 'network' || known.kind === 'unknown';
  return <ErrorNotice text={text} onRetry={mayPass ? onRetry : undefined} />;
}
