import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import type { TrackingMatch } from '@/records/conciergeRun';

import { isMatching } from './follow';
import { matchOutcome } from './matchOutcome';
import { matchTexts } from './matchTexts';

type Props = {
  match: TrackingMatch | null;
  /** They are behind their trip, or some that it should have are missing. */
  isWanted: boolean;
  onMatch: () => void;
};

/** Offers to bring the trackings in line with their trip, and says what came of it. */
export function MatchNotice({ match, isWanted, onMatch }: Props) {
  const t = useTexts(matchTexts);
  const [inLine, setInLine] = useState<TrackingMatch | null>(null);
  if (!isWanted && inLine !== match) setInLine(match);
  // What came of it holds until the trip changes again.
  const outcome = isWanted && match === inLine ? null : matchOutcome(match);
  const isBusy = isMatching(match);
  if (!outcome && !isWanted && !isBusy) return null;
  const words = outcome?.parts.map(({ key, count = 0, names = '' }) => t(key, { count, names }));
  return (
    <Banner
      kind={outcome?.tone}
      text={words?.join(' · ') ?? t('trip_trackings.reconcile_button_hint')}
    >
      {(isWanted || isBusy) && (
        <Button
          small
          icon="refresh"
          title={t(
            isBusy ? 'trip_trackings.reconcile_checking' : 'trip_trackings.reconcile_button',
          )}
          busy={isBusy}
          onPress={onMatch}
        />
      )}
    </Banner>
  );
}
