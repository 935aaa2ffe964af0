import { useNavigation } from 'expo-router';

import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';

/** Shows something of the history on its own screen: the one from which one came, if that's it. */
export function useOpenAgain() {
  const navigation = useNavigation();
  return (name: 'live-translate' | 'picture-translate', load: () => void): void => {
    // The second of two quick taps comes when the screen is already going.
    if (!navigation.isFocused()) return;
    load();
    const below = navigation.getState()?.routes.at(-2);
    if (below?.name === name) router.back();
    else pushOnce(`/${name}`);
  };
}
