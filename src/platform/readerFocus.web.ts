import type { View } from 'react-native';

/** Who listens to the app goes on from this view. */
export const moveReaderTo = (view: View | null): void => view?.focus();
