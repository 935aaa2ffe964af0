import { Fragment, type ReactElement, type ReactNode, useEffect, useState } from 'react';

import { session } from '@/core/session/session';
import { useAuth } from '@/core/session/useAuth';
import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import { lateView } from '@/core/ui/lateView';
import { Screen as Page } from '@/core/ui/Screen';

const SignInPanel = lateView(() =>
  import('@/account/signIn/SignInPanel').then((file) => file.SignInPanel),
);

/** There is nothing on them for who is signed out, but a notification may still lead there. */
const FOR_ACCOUNTS = [
  'agency-messages/[id]',
  'agency-review/[tripId]',
  'departure/guide',
  'search/price-tracking/[id]',
];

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

function ForAccounts({ children }: { children: ReactElement }) {
  const { user, isLoading } = useAuth();
  // Who has to sign in again goes on with what they have written there.
  const [isOpen, open] = useState(!!user);
  if (user && !isOpen) open(true);
  if (isOpen) return children;
  if (isLoading) return null;
  return (
    <Page back>
      <SignInPanel scrollable={false} />
    </Page>
  );
}

/**
 * The layout of every screen. Screens stay in memory with all that was typed there: whoever comes next
 * gets new ones. The tabs have theirs each, and stay where they are.
 */
export const screenOfAccount = ({ route, children }: Screen): ReactElement =>
  route.name === '(tabs)' ? (
    children
  ) : (
    <OfAccount>
      {FOR_ACCOUNTS.includes(route.name) ? <ForAccounts>{children}</ForAccounts> : children}
    </OfAccount>
  );

function TabOfAccount({ navigation, children }: Screen) {
  useEffect(
    () => session.onLeaving('account', { forget: () => navigation.replaceParams({}) }),
    [navigation],
  );
  return <OfAccount>{children}</OfAccount>;
}

/** A tab can be opened with a request, which goes with the account too. */
export const tabOfAccount = (screen: Screen): ReactElement => <TabOfAccount {...screen} />;
