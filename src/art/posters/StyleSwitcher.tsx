import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { whileCurrent } from '@/core/tools/latest';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { getStylesForTier } from '../styles/styleTiers';
import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';
import { chooseMapStyle, readStyleChoices, type StyleChoice } from './styleChoices';
import { StyleTile } from './StyleTile';

/** The styles that the trip's map, and with it both posters, may have. */
export function StyleSwitcher({ page, onClose }: { page: PosterPage; onClose: () => void }) {
  const t = useTexts(posterTexts, commonTexts);
  const { scope, desk, state } = page;
  const { userId, tripId } = scope;
  const { user } = useAuth();
  const tier = user?.effective_tier ?? user?.tier;
  const [choices, setChoices] = useState<StyleChoice[] | null>(null);
  const [problem, setProblem] = useState<'load_failed' | 'save_failed' | null>(null);
  const [saving, setSaving] = useState<string | null>(null);
  const [attempt, setAttempt] = useState(0);

  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        readStyleChoices({ userId, tripId }, getStylesForTier(tier, 'map')).then(
          (read) => isCurrent() && setChoices(read),
          () => isCurrent() && setProblem('load_failed'),
        );
      }),
    [userId, tripId, tier, attempt],
  );

  async function choose(style: string): Promise<void> {
    setSaving(style);
    setProblem(null);
    try {
      await chooseMapStyle(scope, style);
      void desk.readStyle();
      onClose();
    } catch {
      setProblem('save_failed');
      setSaving(null);
    }
  }
  function retry(): void {
    setProblem(null);
    setAttempt(attempt + 1);
  }

  return (
    <View style={styles.area}>
      <Text color="textSecondary">{t('trip_summary_generator.style_switcher.subtitle')}</Text>
      {!choices && !problem && <LoadingOverlay position="inline" message={t('common.loading')} />}
      {problem && (
        <ErrorNotice
          text={t(`trip_summary_generator.style_switcher.${problem}`)}
          onRetry={problem === 'load_failed' ? retry : undefined}
        />
      )}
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
