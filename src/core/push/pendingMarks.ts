import { createStateStore } from '../tools/createStateStore';

/** A wish that a notification leaves for the screen it opens. That screen takes it once. */
function pendingMark<T extends string | number>() {
  const store = createStateStore<{ value: T | null }>({ value: null }, { name: 'pendingMark' });
  const has = (value: T) => store.getState().value === value;
  return {
    set: (value: T) => store.setState({ value }),
    has,
    /** True once for the value that was set. */
    consume(value: T): boolean {
      if (!has(value)) return false;
      store.state = { value: null };
      return true;
    },
    /** For a screen that is open already. */
    onSet: store.subscribeVoid,
  };
}

/** By the trip's id: open its "watch over me" sheet. */
export const pendingCheckInSheet = pendingMark<number>();
/** By the place's share token: scroll to its comments. */
export const pendingCommentsScroll = pendingMark<string>();
/** By the trip's id: open its fly-through, and there the picker of map styles. */
export const pendingAnimationTrip = pendingMark<number>();
export const pendingStyledMapPickerTrip = pendingMark<number>();
