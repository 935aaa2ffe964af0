import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { timeOfDay } from '@/trips/words/timeOfDay';
import type { LiveTranslationSession } from '../kept/liveSession.types';
import type { PictureTranslationResult } from '../kept/pictureResult.types';
import { translationHistoryService } from '../kept/translationHistoryService';
import { liveTranslationService } from '../live/liveTranslationService';
import { PhotoRow } from '../picture/PhotoRow';
import { pictureTranslationService } from '../picture/run/pictureTranslationService';

import { askToClear, type HistoryTab } from './clearHistory';
import { ConversationCard } from './ConversationCard';
import { HistoryDays } from './HistoryDays';
import { createHistoryList } from './historyList';
import { HistoryTabs, TAB_ICONS } from './HistoryTabs';
import { historyTexts } from './historyTexts';
import { useOpenAgain } from './useOpenAgain';

type Props = { tab?: string };

/** What was translated in the last days. The next person on this phone starts with nothing. */
export function TranslationHistoryScreen({ tab }: Props) {
  return <History key={useAuth().user?.id} first={tab === 'live' ? 'live' : 'picture'} />;
}

function History({ first }: { first: HistoryTab }) {
  const t = useTexts(historyTexts);
  const [tab, setTab] = useState(first);
  const [photos] = useState(() => createHistoryList(translationHistoryService.getPictureHistory));
  const [talks] = useState(() => createHistoryList(translationHistoryService.getLiveHistory));
  const openAgain = useOpenAgain();
  useEffect(() => {
    const ends = [photos.follow(), talks.follow()];
    return () => ends.forEach((end) => end());
  }, [photos, talks]);
  const counts = {
    picture: useStore(photos.store).days?.length,
    live: useStore(talks.store).days?.length,
  };

  const drawPhoto = (result: PictureTranslationResult) => (
    <Card padded={false} style={styles.photo}>
      <PhotoRow
        result={result}
        time={timeOfDay(result.timestamp)}
        onPress={() =>
          openAgain('picture-translate', () => pictureTranslationService.loadFromHistory(result))
        }
      />
    </Card>
  );
  const drawTalk = (session: LiveTranslationSession) => (
    <ConversationCard
      session={session}
      onPress={() =>
        openAgain('live-translate', () => liveTranslationService.loadFromHistory(session))
      }
    />
  );
  return (
    <Screen
      back
      scroll={false}
      padded={false}
      title={t('translation_history.title')}
      footer={
        !!counts[tab] && (
          <Button
            kind="secondary"
            icon="trash"
            wide
            title={t('translation_history.clear_history')}
            onPress={() => askToClear(tab)}
          />
        )
      }
    >
      <HistoryTabs tab={tab} onChoose={setTab} />
      <View style={styles.list}>
        {tab === 'picture' ? (
          <HistoryDays key={tab} list={photos} icon={TAB_ICONS.picture} draw={drawPhoto} />
        ) : (
          <HistoryDays key={tab} list={talks} icon={TAB_ICONS.live} draw={drawTalk} />
        )}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  photo: { marginBottom: space.m },
});
