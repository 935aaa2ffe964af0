import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { FIRST_TAB } from '@/start/firstTab';
import { NotFoundScreen } from '@/start/NotFoundScreen';

const REASONS: Partial<Record<string, string>> = { 1: 'no_network', weak: 'weak_signal' };

/** For developers. Requests always go by the phone's own network: the reason is shown and changes nothing. */
export default function DevVoiceOffline() {
  const { on = '' } = useRouteParams<'on'>();
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <>
      <Text align="center">voice offline: {REASONS[on] ?? 'off'}</Text>
      <Redirect key={on} href={FIRST_TAB} />
    </>
  );
}
