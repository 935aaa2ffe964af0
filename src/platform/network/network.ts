import { addEventListener } from '@react-native-community/netinfo';

import { followNetwork } from './followNetwork';

export const network = followNetwork((tell) =>
  addEventListener(({ type, details, isConnected, isInternetReachable }) =>
    tell({
      connected: isConnected !== false,
      reachable: isInternetReachable,
      wifi: type === 'wifi' || type === 'ethernet',
      metered: details?.isConnectionExpensive ?? false,
      wifiName: type === 'wifi' ? details.ssid : null,
    }),
  ),
);
