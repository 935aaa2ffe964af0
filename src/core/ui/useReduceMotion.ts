import { useSyncExternalStore } from 'react';

import { createStateStore } from '../tools/createStateStore';
import { reduceMotion } from '@/platform/reduceMotion';

const setting = createStateStore({ reduced: false });
const take = (reduced: boolean) => setting.setState({ reduced });

// Asked at the start: a sheet that opens can't wait for the answer.
reduceMotion.isOn().then(take, () => undefined);
reduceMotion.onChange(take);

export const useReduceMotion = (): boolean =>
  useSyncExternalStore(setting.subscribe, () => setting.state.reduced);
