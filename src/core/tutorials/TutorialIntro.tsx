/*
 * Centres a card that offers the tutorial and tells the choice through one callback: skipping
 * answers false, starting answers true. It keeps no state, so it stays until the caller takes it
 * away.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '../texts/useTexts';
import { Button } from '../ui/Button';

import { NuviCard } from './NuviCard';
import { DOCK_PADDING, TOOLTIP_MAX_WIDTH } from './tutorialGeometry';
import { tutorialTexts } from './tutorialTexts';

/** The assistant introduces itself and offers the tutorial of the app. */
export function TutorialIntro({ onAnswer }: { onAnswer: (yes: boolean) => void }) {
  const t = useTexts(tutorialTexts);
  return (
    <View style={styles.window}>
      <View style={styles.card}>
        <NuviCard
          picture="center"
          title={t('tutorial.intro_title')}
          description={t('tutorial.intro_desc')}
          onSkip={() => onAnswer(false)}
        >
          <Button small title={t('tutorial.start')} onPress={() => onAnswer(true)} />
        </NuviCard>
      </View>
    </View>
  );
}

/**
 * The card fills what the padding leaves, up to its greatest width: a window 300 wide gives 260,
 * one 400 wide gives 320.
 */
const styles = StyleSheet.create({
  window: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: DOCK_PADDING,
  },
  card: { width: '100%', maxWidth: TOOLTIP_MAX_WIDTH },
});
