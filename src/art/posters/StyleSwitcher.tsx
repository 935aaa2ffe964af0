import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { getStylesForTier } from '../styles/styleTiers';
import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';
import { chooseMapStyle, readStyleChoices } from './styleChoices';
import { StyleTile } from './StyleTile';

/** The styles that the trip's map, and with it both posters, may have. */
export function StyleSwitcher({ page, onClose }: { page: PosterPage; onClose: () => void }) {
  const t = useTexts(posterTexts, commonTexts);
  const { scope, desk, state } = page;
  const { userId, tripId } = scope;
  const { user } = useAuth();
  const tier = user?.effective_tier ?? user?.tier;
  const read = () => readStyleChoices({ userId, tripId }, getStylesForTier(tier, 'map'));
  const { data: choices, error, retry } = useLoaded(read, [userId, tripId, tier]);
  const [isUnsaved, setUnsaved] = useState(false);
  const [saving, setSaving] = useState<string | null>(null);

  async function choose(style: string): Promise<void> {
    setSaving(style);
    setUnsaved(false);
    try {
      await chooseMapStyle(scope, style);
      void desk.readStyle();
      onClose();
    } catch {
      setUnsaved(true);
      setSaving(null);
    }
  }

  return (
    <View style={styles.area}>
      <Text color="textSecondary">{t('trip_summary_generator.style_switcher.subtitle')}</Text>
      {!choices && !error && <LoadingOverlay position="inline" message={t('common.loading')} />}
      {!!error && (
        <ErrorNotice
          text={t('trip_summary_generator.style_switcher.load_failed')}
          onRetry={retry}
        />
      )}
      {isUnsaved && <ErrorNotice text={t('trip_summary_generator.style_switcher.save_failed')} />}
      <View style={styles.tiles} accessibilityRole="radiogroup">
        {choices?.map((choice) => (
          <StyleTile
            key={choice.key}
            choice={choice}
            isChosen={choice.key === state.preview?.selected_style}
            isSaving={choice.key === saving}
            disabled={saving !== null}
            onPress={() => void choose(choice.key)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.l, paddingBottom: space.l },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m, justifyContent: 'center' },
});
