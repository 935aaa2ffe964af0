import { useRouteParams } from '@/core/ui/routeParams';
import { Redirect } from '@/core/ui/Redirect';
import { Text } from '@/core/ui/Text';

/** For developers: a short way to live translation. */
export default function DevLiveTranslateTurns() {
  const { count = '0' } = useRouteParams<'count'>();
  return (
    <>
      <Text align="center">{`live translate: ${count} turns`}</Text>
      <Redirect key={count} href="/live-translate" />
    </>
  );
}
