import { Pressable, StyleSheet } from 'react-native';

import { chosenState } from '@/core/ui/chosenState';
import { Icon, type IconName } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';

import { BUTTON_SIZE, panelLook } from './panelLook';

interface Props {
  icon: IconName;
  label: string;
  selected?: boolean;
  /** Draws the eye: something is to be set right. */
  marked?: boolean;
  onPress: () => void;
}

/** Large enough for a thumb on a bumpy road. */
export const PanelButton = ({ icon, label, selected, marked = selected, onPress }: Props) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    {...chosenState(selected)}
    onPress={onPress}
    style={({ pressed }) => [
      styles.button,
      { backgroundColor: marked ? panelLook.blue : panelLook.raised },
      pressed && styles.pressed,
    ]}
  >
    <Icon name={icon} size={24} tint={panelLook.text} />
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    width: BUTTON_SIZE,
    height: BUTTON_SIZE,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.75 },
});
