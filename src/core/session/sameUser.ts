import { session } from './session';

const userId = () => session.store.getState().user?.id;

/** Call before something slow: the answer tells later whether the same traveller is still here. */
export function sameUser(): () => boolean {
  const before = userId();
  return () => userId() === before;
}
