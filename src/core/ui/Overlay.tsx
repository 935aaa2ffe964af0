import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useEffectEvent } from 'react';
import { Modal, type ModalProps } from 'react-native';

import { useReduceMotion } from './useReduceMotion';

type Props = Pick<ModalProps, 'visible' | 'transparent' | 'animationType' | 'children'> & {
  /** Read out when it opens. */
  label: string | undefined;
  /** Called by the back button and Escape, and when another screen opens. It only asks. */
  onClose: () => void;
};

/** A window over all that is open, from edge to edge: sheets, dialogs and menus stand in one. */
export function Overlay({
  visible = true,
  label,
  animationType = 'fade',
  onClose,
  ...rest
}: Props) {
  const still = useReduceMotion();
  const screen = use(NavigationContext);
  const leave = useEffectEvent(() => visible && onClose());
  // A link or a notification may open another screen at any time, and would do so behind the window.
  useEffect(() => screen?.addListener('blur', () => leave()), [screen]);
  return (
    <Modal
      visible={visible}
      aria-label={label}
      transparent
      animationType={still ? 'none' : animationType}
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'landscape']}
      onRequestClose={onClose}
      {...rest}
    />
  );
}
