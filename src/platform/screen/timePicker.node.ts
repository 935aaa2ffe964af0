import type { PickTime } from './timePicker.types';

export const pickTime: PickTime = async () => null;
