import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';

import { RouteHeader, type RouteHeaderProps } from './RouteHeader';
import { RoutePointsList, type RoutePointsListProps } from './RoutePointsList';

type Props = RouteHeaderProps &
  RoutePointsListProps & {
    /** Under a map, or a card of its own beside one. */
    variant?: 'footer' | 'standalone';
  };

/** The way in words: its title and its rows. */
export function RouteLegend({ variant = 'footer', ...props }: Props) {
  const { colors } = useColors();
  const look =
    variant === 'standalone'
      ? [styles.card, { backgroundColor: colors.cardBackground, borderColor: colors.border }]
      : [styles.footer, { backgroundColor: colors.inputBackground, borderColor: colors.border }];
  return (
    <View style={look}>
      <RouteHeader {...props} />
      <RoutePointsList {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: radius.m, paddingBottom: space.s },
  footer: { borderTopWidth: 1, paddingBottom: space.s },
});
