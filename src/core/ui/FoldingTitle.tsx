import { Pressable, StyleSheet } from 'react-native';

import { Icon } from './Icon';
import { space, touch } from './scale';
import { Text } from './Text';

type Props = {
  title: string;
  /** How much stands below it. */
  count?: number | string;
  isOpen: boolean;
  onToggle: () => void;
};

/** The heading of a part of a page that can be folded away. */
export function FoldingTitle({ title, count, isOpen, onToggle }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={count === undefined ? title : `${title}, ${count}`}
      aria-expanded={isOpen}
      onPress={onToggle}
      style={styles.head}
    >
      <Text heading size="title" weight="bold" style={styles.title}>
        {title}
      </Text>
      {count !== undefined && <Text color="textSecondary">{count}</Text>}
      <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} color="textSecondary" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: touch },
  title: { flex: 1 },
});
