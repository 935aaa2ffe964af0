import { type ComponentType, useState } from 'react';

import { createStateStore } from '../tools/createStateStore';
import { useStore } from '../tools/useStore';

import { lateCode } from './lateCode';
import { SheetToCome, type SheetToComeProps } from './SheetToCome';

/**
 * A view whose code loads when it is first shown, with a placeholder until then; a sheet is shown as
 * soon as it is `visible`. React's own `lazy` leaves a placeholder on the screen for at least 300 ms,
 * which a sheet that opens can't afford. Without a network a sheet says so, and comes by itself later.
 */
export function lateView<P extends object>(
  load: () => Promise<ComponentType<P>>,
  Placeholder?: ComponentType<P>,
): ComponentType<P> {
  const store = createStateStore<{
    View?: ComponentType<P>;
    failure?: unknown;
    isMissing?: boolean;
  }>({});
  let loading: Promise<void> | null = null;

  function subscribe(listener: () => void): () => void {
    loading ??= lateCode(load, () => store.setState({ isMissing: true })).then(
      (View) => store.setState({ View }),
      (failure) => store.setState({ failure }),
    );
    return store.subscribe(listener);
  }

  function Loaded(props: P) {
    const { View, failure, isMissing } = useStore({ subscribe, getState: store.getState });
    if (failure) throw failure;
    if (View) return <View {...props} />;
    if (Placeholder) return <Placeholder {...props} />;
    return isMissing && 'visible' in props ? (
      <SheetToCome {...(props as SheetToComeProps)} />
    ) : null;
  }

  return function LateView(props: P) {
    const isShown = !('visible' in props) || !!props.visible;
    const [wasShown, setShown] = useState(isShown);
    if (isShown && !wasShown) setShown(true);
    return wasShown && <Loaded {...props} />;
  };
}
