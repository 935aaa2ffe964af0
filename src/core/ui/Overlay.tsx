import { Modal, type ModalProps } from 'react-native';

import { useReduceMotion } from './useReduceMotion';

type Props = Pick<ModalProps, 'visible' | 'transparent' | 'animationType' | 'children'> & {
  /** Read out when it opens. */
  label: string | undefined;
  /** Called by the back button and Escape, and only asks. */
  onClose: () => void;
};

/** A window over all that is open, from edge to edge: sheets, dialogs and menus stand in one. */
export function Overlay({ label, animationType = 'fade', onClose, ...rest }: Props) {
  const still = useReduceMotion();
  return (
    <Modal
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
