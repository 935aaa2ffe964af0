/*
 * Draws the commands of COMMAND_CATEGORIES as cards under the heading of their category and
 * settles what a press on each does. The handlers and the signed-in flag pass unchanged through
 * CommandCategories to the cards, and each card works out for itself whether its command needs an
 * account. Text keys are built from the ids, so a new category or card needs texts that end with
 * its id.
 */
import { StyleSheet, View } from 'react-native';

import type { SignInReason } from '@/core/session/signInReasons';
import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { type Card as Command, COMMAND_CATEGORIES, signInReasonOf } from './commandCards';
import { commandCardTexts } from './commandCardTexts';
import { welcomeTexts } from './welcomeTexts';

/**
 * A card counts its reader as signed in when signedIn is left out, so a caller that passes only
 * onRunCommand gets no gated cards.
 */
export type CommandPresses = {
  /** As a guest, too. */
  signedIn?: boolean;
  /** Somebody without an account pressed what needs one. */
  onGatedPress?: (reason: SignInReason) => void;
  /** Left out, the examples are only to be read. */
  onRunCommand?: (request: string) => void;
};

type Props = CommandPresses & { twoColumn?: boolean };

/** All that can be said, by what it is about. */
export function CommandCategories({ twoColumn = false, ...presses }: Props) {
  const t = useTexts(commandCardTexts, welcomeTexts);
  return (
    <View style={styles.categories}>
      {COMMAND_CATEGORIES.map(({ id, commands }) => (
        <View key={id} style={styles.category}>
          <Text heading weight="bold">
            {t(`voiceCommands.category_${id}`)}
          </Text>
          <View style={[styles.cards, twoColumn && styles.beside]}>
            {commands.map((card) => (
              <CommandCard key={card.id} card={card} half={twoColumn} {...presses} />
            ))}
          </View>
        </View>
      ))}
    </View>
  );
}

type CardProps = CommandPresses & { card: Command; half: boolean };

function CommandCard({ card, half, signedIn = true, onGatedPress, onRunCommand }: CardProps) {
  const t = useTexts(commandCardTexts, welcomeTexts);
  const { colors } = useColors();
  const { id, icon } = card;
  const reason = signInReasonOf(card);
  const name = t(`voiceCommands.cmd_${id}`);
  // The example that is read on the card is also the request that is run, in the traveller's
  // language.
  const request = t(`voiceCommands.example_${id}`);
  const needsAccount = !!reason && !signedIn;
  const run = onRunCommand && (() => onRunCommand(request));
  // The gate needs both a missing account and a handler for it. A guest who presses 'Open a trip'
  // sends 'voice_my_trips' to onGatedPress; without that handler the press falls back to run,
  // which is undefined when onRunCommand is left out.
  const press = needsAccount && onGatedPress ? () => onGatedPress(reason) : run;
  return (
    <Card onPress={press} label={`${name}: ${request}`} style={[styles.card, half && styles.half]}>
      <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
        <Icon name={icon} size={20} color="primary" />
      </View>
      <View style={styles.words}>
        <View style={styles.name}>
          <Text weight="medium">{name}</Text>
          {needsAccount && <Badge text={t('voiceCommands.requires_login')} />}
        </View>
        <Text size="small" color="textSecondary">
          {t(`voiceCommands.desc_${id}`)}
        </Text>
        <Text color="primary">{t('audio.example_quoted', { text: request })}</Text>
      </View>
    </Card>
  );
}

/**
 * Two halves take 94% of a row, which leaves 6% for the gap between them. A last card without a
 * neighbour grows to the full width.
 */
const styles = StyleSheet.create({
  categories: { gap: space.xl },
  category: { gap: space.m },
  cards: { gap: space.s },
  beside: { flexDirection: 'row', flexWrap: 'wrap' },
  card: { flexDirection: 'row', gap: space.m },
  half: { flexBasis: '47%', flexGrow: 1 },
  mark: {
    width: 36,
    height: 36,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: space.xs },
  name: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
});
