import type { ScrollView } from 'react-native';

/** A phone reports drags by the scroll view's own events. */
export const watchHandScroll =
  (_view: ScrollView, _gesture: { begin: () => void; end: () => void }): (() => void) =>
  () =>
    undefined;
