import type { View } from 'react-native';

/** Who listens to the app goes on from this view. */
export function moveReaderTo(view: View | null): void {
  // The page would scroll to where the view is not placed yet.
  (view as unknown as HTMLElement | null)?.focus({ preventScroll: true });
}
