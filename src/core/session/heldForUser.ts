import { session } from './session';

/** One thing for each key, made when it is first asked for. All of them go with their traveller. */
export function heldForUser<T>(): (key: string, make: () => T) => T {
  const held = new Map<string, T>();
  session.onUserChanged(() => held.clear());
  return (key, make) => {
    const one = held.get(key) ?? make();
    held.set(key, one);
    return one;
  };
}
