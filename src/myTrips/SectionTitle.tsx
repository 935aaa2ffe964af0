import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Icon } from '@/core/ui/Icon';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { ListRow } from './listRows';
import { listTexts } from './listTexts';

type Props = { section: Extract<ListRow, { kind: 'section' }>; onPress: () => void };

export function SectionTitle({ section: { key, count, folded }, onPress }: Props) {
  const t = useTexts(listTexts);
  const title = t(`my_trips.section_${key}`);
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${title}, ${count}`}
      accessibilityHint={t('my_trips.section_toggle_hint')}
      aria-expanded={!folded}
      onPress={onPress}
      style={styles.row}
    >
      <Text size="small" weight="bold" color="textSecondary" style={styles.title}>
        {title}
      </Text>
      <Badge text={count} />
      <View style={styles.rest} />
      <Icon name={folded ? 'chevron-down' : 'chevron-up'} size={20} color="textSecondary" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touch },
  title: { textTransform: 'uppercase', letterSpacing: 0.5 },
  rest: { flex: 1 },
});
