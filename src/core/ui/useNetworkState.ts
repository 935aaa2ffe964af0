/*
 * Draws a component anew when `network.onChange` tells and `network.state` then returns another
 * value.
 */
import { useSyncExternalStore } from 'react';

import { network } from '@/platform/network/network';
import type { NetworkState } from '@/platform/network/network.types';

export const useNetworkState = (): NetworkState =>
  useSyncExternalStore(network.onChange, network.state);
