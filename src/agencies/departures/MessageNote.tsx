import { StyleSheet, View } from 'react-native';

import { useLocale } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { DepartureMessage } from '@/records/trip';
import { dayAndTime } from '@/trips/words/timeOfDay';

/** What was written to a group, and when. `from` is for those who got it. */
export function MessageNote({ message, from }: { message: DepartureMessage; from?: string }) {
  const locale = useLocale();
  const { colors } = useColors();
  const when = dayAndTime(locale, message.sent_at);
  return (
    <View accessible style={[styles.note, { backgroundColor: colors.backgroundTertiary }]}>
      <Text tinted size="caption" color="textSecondary">
        {from ? `${from} · ${when}` : when}
      </Text>
      <Text tinted>{message.body}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  note: { gap: space.xs, padding: space.m, borderRadius: radius.l },
});
