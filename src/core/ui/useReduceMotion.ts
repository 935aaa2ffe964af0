import { createStateStore } from '../tools/createStateStore';
import { useStore } from '../tools/useStore';
import { reduceMotion } from '@/platform/reader/reduceMotion';

const setting = createStateStore({ reduced: false });
const take = (reduced: boolean) => setting.setState({ reduced });

// Asked at the start: a sheet that opens can't wait for the answer.
reduceMotion.isOn().then(take, () => undefined);
reduceMotion.onChange(take);

export const useReduceMotion = (): boolean => useStore(setting).reduced;
