import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Icon, type IconName } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

type Props = {
  message: string;
  showSpinner?: boolean;
  /** Shown when there is no spinner. */
  icon?: IconName;
  iconSize?: number;
  /** A card in the middle of the room it is given, or a small row. */
  position?: 'center' | 'inline';
  testID?: string;
};

export function LoadingOverlay({
  message,
  showSpinner = true,
  icon,
  iconSize = 16,
  position = 'center',
  testID = 'loading-overlay',
}: Props) {
  const { colors, isDarkMode } = useColors();
  const large = position === 'center';
  const mark = showSpinner ? (
    <ActivityIndicator size={large ? 'large' : 'small'} color={colors.primary} />
  ) : (
    icon && <Icon name={icon} size={large ? 2 * iconSize : iconSize} color="primary" />
  );
  const said = { accessibilityRole: 'progressbar', accessibilityLabel: message, testID } as const;
  if (!large)
    return (
      <View
        {...said}
        style={[
          styles.row,
          { backgroundColor: isDarkMode ? 'rgba(40, 40, 40, 0.95)' : 'rgba(255, 255, 255, 0.95)' },
        ]}
      >
        {mark}
        <Text size="caption" weight="medium">
          {message}
        </Text>
      </View>
    );
  return (
    <View {...said} style={[styles.area, { backgroundColor: colors.background }]}>
      <View style={[styles.card, { backgroundColor: colors.cardBackground }]}>
        {mark}
        <Text weight="medium" align="center">
          {message}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, padding: 20, alignItems: 'center', justifyContent: 'center' },
  card: {
    minWidth: 200,
    padding: space.xxl,
    gap: space.l,
    alignItems: 'center',
    borderRadius: radius.l,
    boxShadow: '0px 2px 8px rgba(0, 0, 0, 0.1)',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.m,
  },
});
