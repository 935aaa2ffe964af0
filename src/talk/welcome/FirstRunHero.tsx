/*
 * Puts a greeting beside a figure that isn't speaking, with example requests below it. A press on
 * an example hands its text through ExampleChips to onRunCommand.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { SpeakingNuvi } from '@/core/tutorials/SpeakingNuvi';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { ExampleChips } from './ExampleChips';
import type { ExampleGroup } from './exampleRequests';
import { welcomeTexts } from './welcomeTexts';

type Props = {
  exampleGroups: readonly ExampleGroup[];
  /**
   * Gets the bare text of the example, without the quotation marks it is shown in.
   */
  onRunCommand: (request: string) => void;
  /**
   * Reaches the chips only; the greeting looks the same either way.
   */
  disabled?: boolean;
};

/** Greets a traveller who hasn't asked for anything yet. */
export function FirstRunHero({ exampleGroups, onRunCommand, disabled }: Props) {
  const t = useTexts(welcomeTexts);
  return (
    <View style={styles.hero}>
      <View style={styles.greeting}>
        <SpeakingNuvi size={72} speaking={false} />
        <View style={styles.words}>
          <Text heading size="large" weight="bold" maxFontSizeMultiplier={1.6}>
            {t('audio.first_run_title')}
          </Text>
          <Text color="textSecondary" maxFontSizeMultiplier={1.6}>
            {t('audio.first_run_subtitle')}
          </Text>
        </View>
      </View>
      <ExampleChips roomy groups={exampleGroups} onSelect={onRunCommand} disabled={disabled} />
    </View>
  );
}

/**
 * The words take the width that the figure of 72 leaves over, so a long greeting wraps instead of
 * running past the edge.
 */
const styles = StyleSheet.create({
  hero: { gap: space.l },
  greeting: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, gap: space.xs },
});
