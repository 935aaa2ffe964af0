import { BackHandler } from 'react-native';

/** The phone's back button does this and nothing else, until what is answered is called. */
export function onBackKey(leave: () => void): () => void {
  const press = BackHandler.addEventListener('hardwareBackPress', () => {
    leave();
    return true;
  });
  return () => press.remove();
}
