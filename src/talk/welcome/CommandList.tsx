/*
 * Shows the command categories on a screen with a way back. onClose stays here for the back
 * button, while the other props go on to CommandCategories; twoColumn isn't among them, so the
 * cards stand in one column.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { CommandCategories, type CommandPresses } from './CommandCategories';
import { welcomeTexts } from './welcomeTexts';

type Props = CommandPresses & { onClose: () => void };

/** All that can be said, as a page of its own. */
export function CommandList({ onClose, ...presses }: Props) {
  const t = useTexts(welcomeTexts);
  return (
    <Screen title={t('voiceCommands.title')} back={onClose} contentStyle={{ gap: space.l }}>
      <Text color="textSecondary">{t('voiceCommands.subtitle')}</Text>
      <CommandCategories {...presses} />
    </Screen>
  );
}
