import { StyleSheet, View } from 'react-native';

import { baseOf, getLanguageByCode } from '@/core/languages/languageCatalog';
import { setSigns } from '@/core/texts/texts';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { timeOfDay } from '@/trips/words/timeOfDay';
import type { LiveTranslationSession, TranslationTurn } from '../kept/liveSession.types';
import { LanguageText } from '../lines/LanguageText';

import { historyTexts } from './historyTexts';

type Props = { session: LiveTranslationSession; onPress: () => void };

/** All that was said, under the two languages. */
export function ConversationCard({ session, onPress }: Props) {
  const t = useTexts(historyTexts);
  const [other, own] = [session.otherLanguage, session.userLanguage].map(getLanguageByCode);
  const facts = `${timeOfDay(session.startedAt)} · ${t('translation_history.turns_count', { count: session.turns.length })}`;
  return (
    <Card onPress={onPress} style={styles.card}>
      <View style={styles.line}>
        {other && <Text weight="bold" color="error">{`${other.flag} ${other.nativeName}`}</Text>}
        <View style={styles.both}>
          <Icon name="swap" size={16} color="textSecondary" />
        </View>
        {own && <Text weight="bold" color="primary">{`${own.flag} ${own.nativeName}`}</Text>}
      </View>
      <View style={styles.line}>
        <Text size="small" color="textSecondary" style={styles.facts}>
          {facts}
        </Text>
        <Icon name="chevron-forward" size={20} color="textSecondary" />
      </View>
      {session.turns.map((turn) => (
        <Turn key={turn.id} turn={turn} />
      ))}
    </Card>
  );
}

function Turn({ turn }: { turn: TranslationTurn }) {
  const { colors } = useColors();
  const look =
    turn.speaker === 'user'
      ? { backgroundColor: colors.primaryLight, alignSelf: 'flex-end' as const }
      : { backgroundColor: colors.errorBackground };
  return (
    <View style={[styles.turn, look]}>
      <LanguageText tinted language={turn.sourceLanguage}>
        {setSigns(baseOf(turn.sourceLanguage), turn.originalText)}
      </LanguageText>
      {!!turn.translatedText && turn.translationState !== 'unavailable' && (
        <LanguageText
          tinted
          color="textSecondary"
          language={turn.targetLanguage}
          style={styles.translation}
        >
          {setSigns(baseOf(turn.targetLanguage), turn.translatedText)}
        </LanguageText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s, marginBottom: space.m },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  both: { transform: [{ rotate: '90deg' }] },
  facts: { flex: 1 },
  turn: {
    alignSelf: 'flex-start',
    maxWidth: '85%',
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
  },
  translation: { fontStyle: 'italic' },
});
