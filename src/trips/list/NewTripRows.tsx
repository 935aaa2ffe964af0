import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { listTexts } from './listTexts';
import type { NewTripEntry } from './newTripEntries';

type Props = { entries: readonly NewTripEntry[]; onChoose: (entry: NewTripEntry) => void };

export function NewTripRows({ entries, onChoose }: Props) {
  const t = useTexts(listTexts);
  const { colors } = useColors();
  return (
    <View style={styles.rows}>
      {entries.map((entry) => (
        <Pressable
          key={entry.title}
          accessibilityRole="button"
          accessibilityLabel={t(entry.title)}
          onPress={() => onChoose(entry)}
          style={({ pressed }) => [
            styles.row,
            { backgroundColor: pressed ? colors.primaryLight : colors.cardBackground },
            { borderColor: colors.border },
          ]}
        >
          <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
            <Icon name={entry.icon} size={22} color="primary" />
          </View>
          <View style={styles.words}>
            <Text weight="medium">{t(entry.title)}</Text>
            <Text size="small" color="textSecondary">
              {t(entry.subtitle)}
            </Text>
          </View>
          <Icon name="chevron-forward" size={20} color="textSecondary" />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: space.s },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.l,
    borderWidth: 1,
  },
  mark: {
    width: 44,
    height: 44,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
});
