import { useWindowDimensions } from 'react-native';

const LARGE = 1.1;

/**
 * Beside a sign or a button, large letters find room for a word or two: they need the whole width. A phone
 * that is held across has enough of it, and no height to spare.
 */
export function useLargeLetters(): boolean {
  const { width, height, fontScale } = useWindowDimensions();
  return fontScale > LARGE && height > width;
}
