/**
 * Numbers the loads of one thing. An answer counts only while its load is the newest and what it
 * was asked for (user, trip, language, currency) is still current.
 */
export function latest(current: () => readonly unknown[] = () => []) {
  let newest = 0;
  return {
    /** Call before asking; the answer tells later whether the result may still be shown. */
    begin(): () => boolean {
      const mine = ++newest;
      const askedFor = current();
      return () => mine === newest && current().every((value, i) => Object.is(value, askedFor[i]));
    },
    /** Drops every answer that is still on its way. */
    cancel: () => void newest++,
  };
}

/**
 * The same for an effect, which ends with what this answers: `useEffect(() => whileCurrent(…))`.
 * `load` may answer what else is to be done at the end.
 */
export function whileCurrent(load: (isCurrent: () => boolean) => void | (() => void)): () => void {
  const loads = latest();
  const end = load(loads.begin());
  return () => {
    loads.cancel();
    end?.();
  };
}
