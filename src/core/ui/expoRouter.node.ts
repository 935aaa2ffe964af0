import { useEffect } from 'react';

const comingBack = new Set<() => void>();

/** For tests: another screen has lain over this one, and closes. */
export const comeBack = (): void => comingBack.forEach((again) => again());

export const useIsFocused = (): boolean => true;

export function useFocusEffect(visit: () => (() => void) | void): void {
  useEffect(() => {
    let leave = visit();
    const again = () => {
      leave?.();
      leave = visit();
    };
    comingBack.add(again);
    return () => {
      comingBack.delete(again);
      leave?.();
    };
  }, [visit]);
}

/** Notes where the app wants to go. */
export const router = {
  push: jest.fn(),
  navigate: jest.fn(),
  replace: jest.fn(),
  back: jest.fn(),
  canGoBack: jest.fn(),
  dismissTo: jest.fn(),
  canDismiss: jest.fn(),
};
