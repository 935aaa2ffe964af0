import { ActivityIndicator, View } from 'react-native';

import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { FIRST_TAB } from '@/start/firstTab';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers: starts the app from a link that names a trip. Signing in is what adopts one. */
export default function DevAdoptTrip() {
  const { tripId } = useRouteParams<'tripId'>();
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ActivityIndicator size="large" />
      <Text>starting</Text>
      <Redirect key={tripId} href={FIRST_TAB} />
    </View>
  );
}
