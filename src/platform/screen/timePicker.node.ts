import type { PickTime } from './timePicker.types';

let next: number | null = null;

export const pickTime: PickTime = async () => next;

/** For tests: what the traveller chooses from now on. */
export const chooseTime = (minutes: number | null): void => void (next = minutes);
