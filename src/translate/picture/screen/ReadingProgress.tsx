/*
 * Shows a spinner with a line below it that says what is being waited for, and screen readers are
 * told when that line changes. A model that is warming up is named before the step of the run. A
 * step without words leaves the spinner alone.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { assistantName } from '@/assistant/assistantModels';
import { llmWarmup } from '@/assistant/loadedModel';
import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { PictureStep } from '../pictureState.types';
import { pictureTexts } from './pictureTexts';

/**
 * The type check catches a wrong step or text key here, while as const keeps the exact keys that t
 * is called with.
 */
const KEYS = {
  capturing: 'picture_translate.opening_camera',
  detecting: 'picture_translate.reading_text',
  analyzing: 'picture_translate.analyzing_content',
} as const satisfies Partial<Record<PictureStep, keyof typeof pictureTexts.rows>>;

/**
 * Narrows step, so that KEYS[step] can be read without a cast.
 */
const hasText = (step: PictureStep): step is keyof typeof KEYS => Object.hasOwn(KEYS, step);

/** What happens until the first line is translated. */
export function ReadingProgress({ step }: { step: PictureStep }) {
  const t = useTexts(pictureTexts);
  const { colors } = useColors();
  const { activeModel } = useAssistantModels();
  // With 'none' there is no assistant to name, so the words of the step are shown instead.
  const isWarming = useStore(llmWarmup) === 'warming' && activeModel !== 'none';
  return (
    <View aria-live="polite" style={styles.area}>
      <ActivityIndicator size="large" color={colors.primary} />
      <Text color="textSecondary" align="center">
        {isWarming
          ? t('picture_translate.warming_up', { model: assistantName(activeModel) })
          : hasText(step) && t(KEYS[step])}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { alignItems: 'center', gap: space.m, padding: space.xl },
});
