import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { space } from './scale';
import { Text } from './Text';

type Props = {
  title: string;
  /** All are in sight, below each other where they have no room side by side. */
  wrap?: boolean;
  /** The padding of its surroundings: in a sheet `space.xl`. */
  inset?: number;
  children: ReactNode;
};

/** Suggestions side by side under their heading, to scroll through. */
export function ChipRow({ title, wrap = false, inset = space.l, children }: Props) {
  return (
    <View style={styles.area}>
      <Text size="small" weight="medium" color="textSecondary">
        {title}
      </Text>
      {wrap ? (
        <View style={styles.wrapped}>{children}</View>
      ) : (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          // The row runs over the padding of its surroundings, so that it is seen to go on.
          style={{ marginHorizontal: -inset }}
          contentContainerStyle={[styles.chips, { paddingHorizontal: inset }]}
        >
          {children}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.s },
  wrapped: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chips: { gap: space.s },
});
