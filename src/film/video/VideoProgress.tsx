import { StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Card } from '@/core/ui/Card';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { videoNews } from './videoNews';
import { videoTexts } from './videoTexts';

/** How far a recorded film has come on its way to others. */
export function VideoProgress({ tripId, isHidden }: { tripId: number; isHidden: boolean }) {
  const t = useTexts(videoTexts);
  const news = useStore(videoNews, (all) => all[tripId]);
  const { online } = useNetworkState();
  if (isHidden || !news || news.kind === 'ready') return null;
  const percent = 'part' in news ? Math.round(news.part * 100) : 0;
  const words = {
    preparing: () => t('video.processing'),
    uploading: () => t('video.uploading', { percent }),
    // For the network, or for its next turn.
    waiting: () => t(online ? 'video.processing' : 'video.waiting'),
    refused: () => t('video.refused'),
  };
  return (
    <Card style={styles.card}>
      <Text size="small" align="center">
        {words[news.kind]()}
      </Text>
      {'part' in news && <ProgressBar percent={percent} label={words[news.kind]()} />}
    </Card>
  );
}

const styles = StyleSheet.create({ card: { padding: space.m, gap: space.s } });
