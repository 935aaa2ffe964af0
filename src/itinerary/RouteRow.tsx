import type { ReactNode } from 'react';
import { Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { BADGE_SIZE } from './RouteBadge';
import { routeTexts } from './routeTexts';

/** Beside larger letters, a word would leave no room for the names of places. */
const LARGEST_WITH_WORD = 1.3;

type Props = {
  badge: ReactNode;
  /** What the row is, in one sentence. */
  title: string;
  /** What else is written on it: read out after the title. */
  facts?: readonly (string | null | undefined | false)[];
  children: ReactNode;
  onPress?: () => void;
  /** The way goes on to another row. */
  leadsOn: boolean;
  atSea?: boolean;
  /** Belongs to the row, and has presses of its own. */
  below?: ReactNode;
  /** Beside the row, with presses of its own. */
  end?: ReactNode;
};

/** A row on the line of the way: its mark on the line, and what is there. */
export function RouteRow({ leadsOn, below, end, ...row }: Props) {
  const { colors } = useColors();
  return (
    <View>
      {end ? (
        <View style={styles.line}>
          <View style={styles.fill}>
            <PressedRow {...row} />
          </View>
          {end}
        </View>
      ) : (
        <PressedRow {...row} />
      )}
      {leadsOn && <View style={[styles.way, { backgroundColor: colors.border }]} />}
      {below && <View style={styles.below}>{below}</View>}
    </View>
  );
}

function PressedRow({
  badge,
  title,
  facts = [],
  children,
  onPress,
  atSea,
}: Omit<Props, 'leadsOn' | 'below' | 'end'>) {
  const { colors } = useColors();
  const t = useTexts(routeTexts);
  const read = (name: string) => [name, ...facts].filter(Boolean).join(', ');
  const content = (
    <>
      {badge}
      <View
        style={[
          styles.content,
          atSea && [
            styles.sea,
            { backgroundColor: colors.primaryLight, borderColor: colors.primary },
          ],
        ]}
      >
        {children}
      </View>
    </>
  );
  if (!onPress)
    return (
      <View accessible accessibilityLabel={read(title)} style={styles.row}>
        {content}
      </View>
    );
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={read(t('route.details_for', { description: title }))}
      unstable_pressDelay={50}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && { backgroundColor: colors.primaryLight }]}
    >
      {content}
    </Pressable>
  );
}

/** Says that a row leads somewhere. The press is the row's own. */
export function RowEnd() {
  const t = useTexts(routeTexts);
  const { fontScale } = useWindowDimensions();
  return (
    <View style={styles.details}>
      {fontScale <= LARGEST_WITH_WORD && (
        <Text size="caption" weight="medium" color="link">
          {t('route.details')}
        </Text>
      )}
      <Icon name="chevron-forward" size={14} color="link" />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  fill: { flex: 1 },
  row: {
    flexDirection: 'row',
    gap: space.m,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.l,
  },
  way: {
    position: 'absolute',
    width: 2,
    start: space.m + BADGE_SIZE / 2 - 1,
    top: space.s + BADGE_SIZE,
    bottom: -space.s,
    pointerEvents: 'none',
  },
  below: {
    gap: space.s,
    paddingStart: space.m + BADGE_SIZE + space.m,
    paddingEnd: space.m,
    paddingBottom: space.s,
  },
  content: { flex: 1, minHeight: BADGE_SIZE, justifyContent: 'center' },
  sea: { padding: space.m, borderWidth: 1, borderRadius: radius.m },
  details: { flexDirection: 'row', alignItems: 'center' },
});
