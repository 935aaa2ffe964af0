import { AccessibilityInfo, type View } from 'react-native';

/** Who listens to the app goes on from this view. */
export function moveReaderTo(view: View | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}
