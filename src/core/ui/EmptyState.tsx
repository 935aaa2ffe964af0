import { StyleSheet, View } from 'react-native';

import { Button, type ButtonProps } from './Button';
import { Icon, type IconName } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

type Props = {
  icon: IconName;
  /** A few words. Where a sentence says it all, that is the text. */
  title?: string;
  text?: string;
  /** What to do next. */
  action?: ButtonProps;
  secondAction?: ButtonProps;
  testID?: string;
};

export function EmptyState({ icon, title, text, action, secondAction, testID }: Props) {
  const { colors } = useColors();
  return (
    <View style={styles.area} testID={testID}>
      <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
        <Icon name={icon} size={36} color="primary" strokeWidth={1.75} />
      </View>
      {!!title && (
        <Text size="title" weight="bold" align="center" heading>
          {title}
        </Text>
      )}
      {!!text && (
        <Text color="textSecondary" align="center" style={styles.text}>
          {text}
        </Text>
      )}
      {(action || secondAction) && (
        <View style={styles.actions}>
          {action && <Button {...action} />}
          {secondAction && <Button kind="quiet" {...secondAction} />}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { alignItems: 'center', paddingVertical: space.xxl * 1.5, paddingHorizontal: space.xl },
  mark: {
    width: 88,
    height: 88,
    marginBottom: space.l,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { maxWidth: 320, marginTop: space.s },
  actions: { marginTop: space.xl, gap: space.s },
});
