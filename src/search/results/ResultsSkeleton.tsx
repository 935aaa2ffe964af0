import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';

type Props = {
  /** What is being looked for. */
  text: string;
  cardHeight: number;
};

/** Cards on their way. */
export function ResultsSkeleton({ text, cardHeight }: Props) {
  return (
    <View accessibilityRole="progressbar" accessibilityLabel={text} style={styles.list}>
      <Text color="textSecondary">{text}</Text>
      {[0, 1, 2].map((i) => (
        <Skeleton key={i} height={cardHeight} radius={radius.l + 4} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.l, paddingHorizontal: space.l, paddingTop: space.s },
});
