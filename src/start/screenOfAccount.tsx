import { Fragment, type ReactElement, type ReactNode, useEffect } from 'react';

import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';

/** How many accounts have left the phone since the app was started. */
const departures = createStateStore(0, { name: 'departures' });
session.onLeaving('account', { forget: () => departures.replaceState(departures.state + 1) });

interface Screen {
  route: { name: string };
  navigation: { replaceParams: (params: object) => void };
  children: ReactElement;
}

function OfAccount({ children }: { children: ReactNode }) {
  return <Fragment key={useStore(departures)}>{children}</Fragment>;
}

/**
 * The layout of every screen. Screens stay in memory with all that was typed there: whoever comes next
 * gets new ones. The tabs have theirs each, and stay where they are.
 */
export const screenOfAccount = ({ route, children }: Screen): ReactElement =>
  route.name === '(tabs)' ? children : <OfAccount>{children}</OfAccount>;

function TabOfAccount({ navigation, children }: Screen) {
  useEffect(
    () => session.onLeaving('account', { forget: () => navigation.replaceParams({}) }),
    [navigation],
  );
  return <OfAccount>{children}</OfAccount>;
}

/** A tab can be opened with a request, which goes with the account too. */
export const tabOfAccount = (screen: Screen): ReactElement => <TabOfAccount {...screen} />;
