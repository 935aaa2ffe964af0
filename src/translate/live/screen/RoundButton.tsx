import { Pressable, StyleSheet, View } from 'react-native';

import { chosenState } from '@/core/ui/chosenState';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import type { Speaker } from '@/translate/kept/liveSession.types';

import { SIDE_COLORS } from './sides';

type Props = {
  side: Speaker;
  size: number;
  icon: IconName;
  label: string;
  /** It listens: the next press ends that. */
  isOn?: boolean;
  /** Nothing can be heard here. */
  blocked?: boolean;
  /** With an edge, as the main one of its side. */
  edged?: boolean;
  disabled: boolean;
  onPress: () => void;
  testID?: string;
};

/** Above the edge of what a thumb hits, for the small ones. */
const SLOP = 4;

/** A microphone or a keyboard in the colour of whom it is for. */
export function RoundButton(props: Props) {
  const { side, size, icon, label, isOn = false, blocked, edged, disabled, onPress } = props;
  const { colors } = useColors();
  const ink = blocked ? 'textSecondary' : SIDE_COLORS[side].fill;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      {...chosenState(isOn)}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={SLOP}
      onPress={onPress}
      testID={props.testID}
      style={({ pressed }) => [
        styles.button,
        {
          width: size,
          height: size,
          backgroundColor: blocked ? undefined : colors[SIDE_COLORS[side].tint],
          borderColor: colors[ink],
        },
        edged && { borderWidth: 2, borderStyle: blocked ? 'dashed' : 'solid' },
        isOn && { backgroundColor: colors.error, borderColor: colors.error },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
    >
      {isOn ? (
        <View
          style={{
            width: Math.round(0.34 * size),
            height: Math.round(0.34 * size),
            borderRadius: 3,
            backgroundColor: colors.buttonText,
          }}
        />
      ) : (
        <Icon name={icon} size={Math.round(0.45 * size)} color={ink} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  pressed: { transform: [{ scale: 0.94 }] },
  disabled: { opacity: 0.4 },
});
