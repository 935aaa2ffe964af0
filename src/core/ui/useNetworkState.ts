import { useEffect, useState } from 'react';

import { network } from '@/platform/network/network';
import type { NetworkState } from '@/platform/network/network.types';

function typeOf(state: NetworkState): 'wifi' | 'cellular' | 'none' {
  if (!state.connected) return 'none';
  return state.wifi ? 'wifi' : 'cellular';
}

/** Until the phone has answered, the app behaves as if there were a network. */
export function useNetworkState() {
  const [state, setState] = useState<NetworkState | null>(null);
  const [isLoading, setLoading] = useState(true);
  const take = (answer: NetworkState) => {
    setState(answer);
    setLoading(false);
  };
  useEffect(() => network.onChange(take), []);
  const refresh = () => {
    setLoading(true);
    network.state().then(take, (error) => {
      console.error('[useNetworkState] Error fetching network state:', error);
      setLoading(false);
    });
  };
  return {
    isConnected: state?.connected ?? true,
    isLoading,
    connectionType: state ? typeOf(state) : undefined,
    isGoodConnection: !!state?.connected,
    refresh,
  };
}
