import { BackHandler } from 'react-native';

/** The listener answers whether it has dealt with the press; the newest is asked first. */
export function onBackButton(listener: () => boolean): () => void {
  const handler = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => handler.remove();
}
