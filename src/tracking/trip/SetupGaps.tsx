import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Text } from '@/core/ui/Text';

import type { SetupSummary } from './setupPhase';
import { tripTrackingTexts } from './tripTrackingTexts';

type Props = {
  summary: SetupSummary | null;
  /** Opens the form that asks for the start. None without a network. */
  onAddOrigin?: () => void;
};

/** What isn't tracked for a trip because nobody knows enough of it, and the way to say more. */
export function SetupGaps({ summary, onAddOrigin }: Props) {
  const t = useTexts(tripTrackingTexts);
  if (!summary) return null;
  const { missing, pinnedStays } = summary;
  return (
    <>
      {missing.map((what) => (
        <Text key={what} size="small" color="textSecondary">
          {t(`trip_trackings.setup_missing_${what}`)}
        </Text>
      ))}
      {pinnedStays && (
        <Text size="small" color="textSecondary">
          {t('trip_trackings.setup_pinned_stays')}
        </Text>
      )}
      {onAddOrigin && missing.includes('origin') && (
        <Button
          small
          kind="secondary"
          icon="plane"
          title={t('trip_trackings.setup_add_origin')}
          onPress={onAddOrigin}
        />
      )}
    </>
  );
}
