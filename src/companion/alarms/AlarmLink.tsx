import { Pressable, StyleSheet } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text, type TextProps } from '@/core/ui/Text';

interface Props {
  title: string;
  size: TextProps['size'];
  onPress: () => void;
  icon?: IconName;
  /** It opens something. */
  opens?: boolean;
}

/** A small action within a list of alarms. */
export const AlarmLink = ({ title, size, onPress, icon, opens }: Props) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={title}
    hitSlop={space.m}
    onPress={onPress}
    style={styles.link}
  >
    {icon && <Icon name={icon} size={14} color="link" />}
    <Text size={size} weight="medium" color="link">
      {title}
    </Text>
    {opens && <Icon name="chevron-forward" size={14} color="link" />}
  </Pressable>
);

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
