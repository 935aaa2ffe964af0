import * as Linking from 'expo-linking';
import { getShareExtensionKey, parseShareIntent, ShareIntentModule } from 'expo-share-intent';

import { appState } from './appState';
import type { LaunchLinks } from './launchLinks.types';

export const launchLinks = {
  first: () => Linking.getInitialURL(),
  onLink(listener) {
    const watch = Linking.addEventListener('url', ({ url }) => listener(url));
    return () => watch.remove();
  },
  onShared(listener) {
    const watch = ShareIntentModule?.addListener('onChange', ({ value }) => {
      const shared = parseShareIntent(value, {});
      const content = shared.webUrl ?? shared.text;
      ShareIntentModule?.clearShareIntent(getShareExtensionKey());
      if (content) listener(content);
    });
    // The system keeps what was shared until somebody asks for it.
    const ask = () => void ShareIntentModule?.getShareIntent('');
    const forget = appState.onChange((active) => active && ask());
    ask();
    return () => {
      watch?.remove();
      forget();
    };
  },
} satisfies LaunchLinks;
