import { useEffect, useState } from 'react';

import { build } from '@/platform/app/build';
import { providerApps } from '@/platform/signIn/signIn';

/** Whether the WeChat app on this phone can sign the traveller in. */
export function useWeChatApp(): boolean {
  const [available, setAvailable] = useState(false);
  useEffect(() => {
    const appId = build.value('wechatMobileAppId');
    if (!appId) return;
    providerApps
      .hasWeChat(appId, build.value('wechatUniversalLink') ?? '')
      .then(setAvailable)
      .catch((error) => console.warn('Failed to initialize WeChat SDK:', error));
  }, []);
  return available;
}
