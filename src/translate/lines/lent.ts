/** The newest function counts. Each goes with whoever has lent it, and the one before is back. */
export function lent<A extends unknown[], R>() {
  let all: { run: (...args: A) => R }[] = [];
  return {
    call: (...args: A): R | undefined => all.at(-1)?.run(...args),
    lend(run: (...args: A) => R): () => void {
      const mine = { run };
      all.push(mine);
      return () => void (all = all.filter((one) => one !== mine));
    },
  };
}
