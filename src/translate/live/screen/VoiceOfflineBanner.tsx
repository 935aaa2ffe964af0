/*
 * Tells one side of the conversation why it isn't heard and offers one way on. The reason comes
 * from the side's entry in voices, the way on from whether an assistant model is active: with one,
 * onType leads to writing, and without one the button opens the assistants. A load error is also
 * shown in full as selectable text.
 */
import { StyleSheet, View } from 'react-native';

import { showAssistants } from '@/assistant/sheet/openAssistants';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { languageLabel } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Text } from '@/core/ui/Text';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
import { liveTexts } from './liveTexts';
import { languageOf } from './sides';
import type { VoiceOfflineSides } from './useVoiceOfflineSides';

type Props = {
  side: Speaker;
  state: LiveTranslationState;
  voices: VoiceOfflineSides;
  wide: boolean;
  onType: (side: Speaker) => void;
};

/** Why one side can't speak now, and what it can do instead. */
export function VoiceOfflineBanner({ side, state, voices, wide, onType }: Props) {
  const t = useTexts(speechOfflineTexts, liveTexts);
  // Without one, nothing that is typed is translated either.
  const hasAssistant = useAssistantModels().activeModel !== 'none';
  // Each side is told about its own language, filled into the title and, with an assistant, the
  // body.
  const named = { language: languageLabel(languageOf(side, state)) };
  const { loadError, isHopeless } = voices[side];
  // A load error wins over a hopeless language. For example, loadError 'no memory' gives
  // 'banner_failed' and so the title 'speechOffline.banner_failed_title'. A language that merely
  // isn't heard now gets the plain 'banner'.
  const kind = loadError ? 'banner_failed' : isHopeless ? 'banner_never' : 'banner';
  return (
    <View style={wide && [styles.wide, side === 'user' && styles.user]}>
      <Banner
        kind="warning"
        icon={loadError ? 'warning' : 'mic-off'}
        title={t(`speechOffline.${kind}_title`, named)}
        text={
          hasAssistant
            ? t(`speechOffline.${kind}_body`, named)
            : t('live_translate.assistant_required_message')
        }
      >
        {!!loadError && (
          <Text selectable size="small" color="errorText">
            {t('speechOffline.banner_failed_error', { error: loadError })}
          </Text>
        )}
        {hasAssistant ? (
          <Button
            small
            kind="secondary"
            icon="keyboard"
            title={t('speechOffline.type_instead')}
            onPress={() => onType(side)}
          />
        ) : (
          <Button
            small
            kind="secondary"
            icon="download"
            title={t('live_translate.assistant_required_title')}
            onPress={showAssistants}
          />
        )}
      </Banner>
    </View>
  );
}

/**
 * On a wide screen the banner takes less than half the width, and the user's goes to the end.
 */
const styles = StyleSheet.create({
  wide: { width: '46%' },
  user: { alignSelf: 'flex-end' },
});
