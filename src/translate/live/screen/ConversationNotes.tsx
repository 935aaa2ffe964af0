/*
 * Draws the short notes that appear in a live conversation: one after a microphone press that
 * brought no words, one while something is being spoken, and one for translating without a signal.
 * The first is worded for the side it is about; the other two take their texts from useTexts,
 * whatever the side. Nothing here checks the turn or the network, so the caller decides when a
 * note shows.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';
import type { Speaker } from '@/translate/kept/liveSession.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import type { LiveTranslationState } from '../liveState';
import { liveTexts } from './liveTexts';
import { languageOf, useSideTexts } from './sides';

type Props = { side: Speaker; state: LiveTranslationState; wide: boolean };

/** On a wide screen a note stands below the words of whom it is about. */
const placeOf = ({ side, wide }: Omit<Props, 'state'>) =>
  wide ? (side === 'user' ? styles.user : styles.other) : styles.centre;

/** Somebody has pressed a microphone, and no words came. */
export function NotHeard({ side, state, wide }: Props) {
  // The words and the locale come from one call, so LanguageText is told the language the note is
  // written in, not simply the one the side has chosen.
  const { t, locale } = useSideTexts(side, languageOf(side, state));
  return (
    <LanguageText
      language={locale}
      color="textSecondary"
      aria-live="polite"
      style={placeOf({ side, wide })}
    >
      {t('speechOffline.not_heard')}
    </LanguageText>
  );
}

/**
 * Takes no state, because its words don't depend on a side's language. The side only decides the
 * place: on a wide screen 'user' stands at the end edge and 'other' at the start edge.
 */
export function Speaking(props: Omit<Props, 'state'>) {
  const t = useTexts(liveTexts);
  return (
    <Text size="small" color="primary" aria-live="polite" style={placeOf(props)}>
      {t('live_translate.speaking')}
    </Text>
  );
}

/** Without a network everything goes on. */
export function OfflineTranslatingPill() {
  const t = useTexts(speechOfflineTexts);
  const { colors } = useColors();
  return (
    <View style={[styles.pill, { borderColor: colors.border }]}>
      <Icon name="offline" size={16} color="textSecondary" />
      <Text size="small" color="textSecondary" style={styles.pillText}>
        {t('speechOffline.no_signal_on_device')}
      </Text>
    </View>
  );
}

/**
 * pillText may shrink, so a long text wraps inside the row instead of running past the edge of the
 * pill.
 */
const styles = StyleSheet.create({
  centre: { alignSelf: 'center' },
  user: { alignSelf: 'flex-end' },
  other: { alignSelf: 'flex-start' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: space.s,
    paddingVertical: 6,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderRadius: radius.round,
  },
  pillText: { flexShrink: 1 },
});
