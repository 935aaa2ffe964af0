import { ENV } from '@/core/client/env';
import { lateView } from '@/core/ui/lateView';
import { NotFoundScreen } from '@/start/NotFoundScreen';

const EchoScreen = lateView(() =>
  import('@/talk/composer/EchoScreen').then((file) => file.EchoScreen),
);

/** For developers, and the first thing to try on a new phone: does it hear, and can it speak? */
export default function DevEcho() {
  return ENV.IS_DEVELOPMENT ? <EchoScreen /> : <NotFoundScreen />;
}
