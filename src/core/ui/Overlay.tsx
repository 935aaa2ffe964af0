import { NavigationContainerRefContext, NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useEffectEvent, useRef } from 'react';
import { Modal, type ModalProps } from 'react-native';

import { hideWindow } from '@/platform/screen/hiddenScreen';

import { KeepWindow } from './keepWindow';
import { useReduceMotion } from './useReduceMotion';

type Props = Pick<ModalProps, 'visible' | 'transparent' | 'animationType' | 'children'> & {
  /** Read out when it opens. */
  label: string | undefined;
  /** Called by the back button and Escape, and when another screen opens. It only asks. */
  onClose: () => void;
  /** Whatever opens below it: a question waits for its answer, and a tour leads from screen to screen. */
  stays?: boolean;
};

/** A window over all that is open, from edge to edge: sheets, dialogs and menus stand in one. */
export function Overlay({
  label,
  animationType = 'fade',
  onClose,
  visible = true,
  stays = false,
  children,
  ...rest
}: Props) {
  const still = useReduceMotion();
  const navigation = use(NavigationContainerRefContext);
  const screen = use(NavigationContext);
  const keepAround = use(KeepWindow);
  const window = useRef<Modal>(null);
  const isKept = useRef(false);
  const isHidden = useRef(false);
  const keep = () => {
    isKept.current = true;
    keepAround();
  };
  const leave = useEffectEvent(onClose);
  // A link or a notification may open another screen at any time, and would do so behind this window.
  useEffect(() => {
    if (!navigation || !visible || stays) return;
    const shown = () => navigation.getCurrentRoute()?.key;
    let before = shown();
    return navigation.addListener('state', () => {
      // A window may open together with the first screen.
      before ??= shown();
      const isCovered = shown() !== before;
      // A window of the whole app has no screen that it could wait on.
      const waits = isKept.current && screen?.isFocused() === false;
      isHidden.current = isCovered && waits;
      if (isCovered && !waits) leave();
      else hideWindow(window.current, isCovered);
    });
  }, [visible, stays, navigation, screen]);
  return (
    <Modal
      ref={window}
      aria-label={label}
      transparent
      animationType={still ? 'none' : animationType}
      statusBarTranslucent
      navigationBarTranslucent
      supportedOrientations={['portrait', 'landscape']}
      // A browser tells a window of Escape also while it waits on its screen.
      onRequestClose={() => isHidden.current || onClose()}
      visible={visible}
      {...rest}
    >
      <KeepWindow value={keep}>{children}</KeepWindow>
    </Modal>
  );
}
