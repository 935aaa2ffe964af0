import type { ViewProps } from 'react-native';

/** What is moved this way isn't mirrored, so neither are the arrows. */
const STEPS: Partial<Record<string, number>> = {
  ArrowRight: 1,
  ArrowUp: 1,
  ArrowLeft: -1,
  ArrowDown: -1,
  Home: -Infinity,
  End: Infinity,
};

type KeyEvent = { nativeEvent: { key: string }; preventDefault: () => void };

/** In a list, onwards is downwards. */
const LIST_STEPS: typeof STEPS = { ...STEPS, ArrowUp: -1, ArrowDown: 1 };

interface Slider {
  label: string;
  /** From 0 to `max`. */
  value: number;
  max: number;
  /** The value in words. */
  text: string;
  /** By so many steps onwards, or back. Endless to either end. */
  onMove: (steps: number) => void;
  /** It stands in a list, from the top down. */
  inList?: boolean;
}

/** Makes a view something that keys and screen readers move. */
export function sliderProps({
  label,
  value,
  max,
  text,
  onMove,
  inList = false,
}: Slider): ViewProps {
  // Both forms know it, only the types of views don't.
  const keys = {
    onKeyDown(event: KeyEvent) {
      const steps = (inList ? LIST_STEPS : STEPS)[event.nativeEvent.key];
      if (!steps) return;
      event.preventDefault();
      onMove(steps);
    },
  } as ViewProps;
  return {
    accessible: true,
    tabIndex: 0,
    role: 'slider',
    'aria-label': label,
    'aria-valuemin': 0,
    'aria-valuemax': max,
    'aria-valuenow': value,
    'aria-valuetext': text,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent: { actionName } }) =>
      onMove((actionName === 'increment') === inList ? -1 : 1),
    ...keys,
  };
}
