/*
 * Shows all that can be said, either in an overlay that covers the page or as a part of the page
 * itself. Both shapes hand the presses they get on to the list inside them, so the caller decides
 * what a press leads to. Whether the part on the page is unfolded is kept here, and is forgotten
 * when it unmounts.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { CollapsibleSection } from '@/core/ui/CollapsibleSection';
import { Overlay } from '@/core/ui/Overlay';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { CommandCategories, type CommandPresses } from '../welcome/CommandCategories';
import { CommandList } from '../welcome/CommandList';
import { welcomeTexts } from '../welcome/welcomeTexts';
import { screenTexts } from './screenTexts';

/** All that can be said, over the page. */
export function CommandPage({ onClose, ...presses }: CommandPresses & { onClose: () => void }) {
  const t = useTexts(welcomeTexts);
  return (
    <Overlay visible transparent={false} label={t('voiceCommands.title')} onClose={onClose}>
      <CommandList onClose={onClose} {...presses} />
    </Overlay>
  );
}

/** The same on the page itself. `folds`: where it would push the conversation out of sight. */
export function AllCommands({ folds, ...presses }: CommandPresses & { folds: boolean }) {
  // Keys of two sets are mixed below: the audio ones come from screenTexts, the title from
  // welcomeTexts.
  const t = useTexts(screenTexts, welcomeTexts);
  // Starts folded. The hook has to stand before the early return, so that the order of hooks stays
  // the same when folds changes.
  const [isOpen, setOpen] = useState(false);
  if (folds)
    return (
      <CollapsibleSection
        icon="book"
        title={t('voiceCommands.title')}
        subtitle={t('audio.all_commands_subtitle')}
        expanded={isOpen}
        onToggle={() => setOpen(!isOpen)}
        testID="all-voice-commands-section"
      >
        <View style={styles.inside}>
          <CommandCategories {...presses} />
        </View>
      </CollapsibleSection>
    );
  return (
    <View style={styles.inline} testID="inline-voice-commands">
      <Text heading size="title" weight="bold">
        {t('voiceCommands.title')}
      </Text>
      <Text color="textSecondary">{t('voiceCommands.subtitle')}</Text>
      <CommandCategories twoColumn {...presses} />
    </View>
  );
}

const styles = StyleSheet.create({
  inside: { padding: space.l },
  inline: { gap: space.s },
});
