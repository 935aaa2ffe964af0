import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { FIRST_TAB } from '@/start/firstTab';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers. Free space is always read from the phone: the number is shown and changes nothing. */
export default function DevFreeSpace() {
  const { bytes } = useRouteParams<'bytes'>();
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <>
      <Text>free space override: {bytes ?? 'none'}</Text>
      <Redirect key={bytes} href={FIRST_TAB} />
    </>
  );
}
