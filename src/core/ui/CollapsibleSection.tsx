import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, Pressable, StyleSheet, View } from 'react-native';

import { Badge } from './Badge';
import { Card } from './Card';
import { Icon, type IconName } from './Icon';
import { space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';
import { useReduceMotion } from './useReduceMotion';

type Props = {
  icon?: IconName;
  title: string;
  subtitle?: string;
  /** How much is inside; nothing is shown for none. */
  count?: number;
  expanded: boolean;
  onToggle: () => void;
  disabled?: boolean;
  children: ReactNode;
  testID?: string;
};

/** A card that shows what is inside once it is wanted. Its content begins afresh each time. */
export function CollapsibleSection(props: Props) {
  const { icon, title, subtitle, count = 0, expanded, onToggle, disabled, children } = props;
  const { colors } = useColors();
  return (
    <Card padded={false} style={disabled && styles.disabled} testID={props.testID}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={[title, subtitle, count].filter(Boolean).join('. ')}
        aria-expanded={expanded}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onToggle}
        style={({ pressed }) => [
          styles.head,
          pressed && { backgroundColor: colors.backgroundTertiary },
        ]}
      >
        {icon && <Icon name={icon} size={22} color="primary" />}
        <View style={styles.words}>
          <Text weight="medium">{title}</Text>
          {!!subtitle && (
            <Text size="small" color="textSecondary">
              {subtitle}
            </Text>
          )}
        </View>
        {count > 0 && <Badge kind="strong" text={count} />}
        <Chevron up={expanded} />
      </Pressable>
      {expanded && (
        <View style={[styles.body, { borderTopColor: colors.separator }]}>{children}</View>
      )}
    </Card>
  );
}

function Chevron({ up }: { up: boolean }) {
  const still = useReduceMotion();
  const [turn] = useState(() => new Animated.Value(up ? 1 : 0));
  useEffect(() => {
    const turning = Animated.timing(turn, {
      toValue: up ? 1 : 0,
      duration: still ? 0 : 180,
      easing: Easing.out(Easing.ease),
      useNativeDriver: true,
    });
    turning.start();
    return () => turning.stop();
  }, [turn, up, still]);
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] });
  return (
    <Animated.View style={{ transform: [{ rotate }] }}>
      <Icon name="chevron-down" size={20} color="textSecondary" />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  disabled: { opacity: 0.6 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 56,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  words: { flex: 1 },
  body: { borderTopWidth: StyleSheet.hairlineWidth },
});
