import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { Button } from '@/core/ui/Button';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { pauseOfflineDownload, resumeOfflineDownload, type OfflineTrip } from '../run/offlineRuns';
import type { RunningCard } from './offlineCard.types';

/** How far a download is, and what stops it for a while. */
export function RunProgress({ trip, card }: { trip: OfflineTrip; card: RunningCard }) {
  const t = useTexts(commonTexts);
  const { title, bytes, percent } = card.progress;
  const isPaused = card.phase === 'paused';
  return (
    <View style={styles.block}>
      <Beside
        words={
          <>
            <Text weight="medium" style={styles.digits}>
              {title}
            </Text>
            {!!bytes && (
              <Text size="small" color="textSecondary" style={styles.digits}>
                {bytes}
              </Text>
            )}
          </>
        }
      >
        <Button
          small
          kind={isPaused ? 'primary' : 'quiet'}
          icon={isPaused ? 'play' : 'pause'}
          title={t(isPaused ? 'common.resume' : 'common.pause')}
          onPress={() => void (isPaused ? resumeOfflineDownload : pauseOfflineDownload)(trip)}
        />
      </Beside>
      <ProgressBar percent={percent} label={bytes ? `${title}, ${bytes}` : title} />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.s },
  digits: { fontVariant: ['tabular-nums'] },
});
