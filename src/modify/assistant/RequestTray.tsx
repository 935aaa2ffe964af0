/*
 * Lists the waiting notes, each with a badge for its scope, a shortened text and a button that
 * removes it. The parent owns the notes: the tray only hands a note back through `onRemove` or a
 * day number through `onPressDay`. `disabled` reaches just the remove buttons, so days can still
 * be opened meanwhile.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { IconButton } from '@/core/ui/IconButton';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { PendingNote } from '../notes/pendingNotes';
import { assistantTexts } from './assistantTexts';
import { excerptOf } from './excerpt';

type Props = {
  items: readonly PendingNote[];
  onRemove: (note: PendingNote) => void;
  onPressDay?: (day: number) => void;
  /** Nothing can be removed. */
  disabled?: boolean;
};

/** The notes that wait to be sent to the assistant together. */
export function RequestTray({ items, onRemove, onPressDay, disabled = false }: Props) {
  const t = useTexts(assistantTexts);
  // Without notes there is no group at all, rather than a heading that counts 0.
  if (!items.length) return null;
  return (
    <RowGroup title={`${t('modify.tray_title')} · ${items.length}`}>
      {items.map((note) => {
        const { dayNumber: day, message } = note;
        // A note without a day number is for the whole trip. The scope is also the React key
        // below, so the list must hold at most one note for each day and one for the trip.
        const scope = day === undefined ? t('modify.tray_trip') : t('modify.tray_day', { day });
        const opens = day !== undefined && onPressDay;
        const Body = opens ? Pressable : View;
        // Each line is shortened by itself, so a long first wish doesn't hide those after it. The
        // accessibility label keeps the full message.
        const wishes = message.split('\n').map((wish) => excerptOf(wish));
        return (
          <View key={scope} style={styles.row}>
            <Body
              accessible
              accessibilityRole={opens ? 'button' : undefined}
              accessibilityLabel={`${scope}: ${message}`}
              style={styles.body}
              {...(opens && { onPress: () => opens(day) })}
            >
              <Badge kind="strong" text={scope} />
              <Text size="small" style={styles.words}>
                {wishes.join('\n')}
              </Text>
            </Body>
            <IconButton
              icon="close"
              size={18}
              label={`${t('modify.remove_note')}: ${scope}`}
              disabled={disabled}
              onPress={() => onRemove(note)}
            />
          </View>
        );
      })}
    </RowGroup>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingEnd: space.xs },
  body: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 52,
    paddingVertical: space.s,
    paddingStart: space.l,
  },
  words: { flex: 1 },
});
