import { StyleSheet, View } from 'react-native';

import { languageLabel } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Text } from '@/core/ui/Text';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import type { Speaker } from '@/translate/kept/liveSession.types';

import type { LiveTranslationState } from '../liveState';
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
  const t = useTexts(speechOfflineTexts);
  const named = { language: languageLabel(languageOf(side, state)) };
  const { loadError, isHopeless } = voices[side];
  const kind = loadError ? 'banner_failed' : isHopeless ? 'banner_never' : 'banner';
  return (
    <View style={wide && [styles.wide, side === 'user' && styles.user]}>
      <Banner
        kind="warning"
        icon={loadError ? 'warning' : 'mic-off'}
        title={t(`speechOffline.${kind}_title`, named)}
        text={t(`speechOffline.${kind}_body`, named)}
      >
        {!!loadError && (
          <Text selectable size="small" color="errorText">
            {t('speechOffline.banner_failed_error', { error: loadError })}
          </Text>
        )}
        <Button
          small
          kind="secondary"
          icon="keyboard"
          title={t('speechOffline.type_instead')}
          onPress={() => onType(side)}
        />
      </Banner>
    </View>
  );
}

const styles = StyleSheet.create({
  wide: { width: '46%' },
  user: { alignSelf: 'flex-end' },
});
