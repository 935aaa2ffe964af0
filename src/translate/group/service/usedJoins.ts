import { series } from '@/core/tools/series';
import { storedValue } from '@/core/tools/stored';

const stored = storedValue<string[]>({
  key: 'group_translate_used_joins',
  read: (seals) => (Array.isArray(seals) ? seals.filter((one) => typeof one === 'string') : null),
});
const inTurn = series();
const warn = (error: unknown) =>
  console.warn('[GroupTranslation] the used joins could not be kept:', error);

/** Of the last group that this phone has guided. Null when they can't be read. */
export const loadUsedJoins = (): Promise<string[] | null> =>
  inTurn(async () => (await stored.get()) ?? []).catch((error) => (warn(error), null));

export const forgetUsedJoins = (): Promise<void> => inTurn(stored.remove);

/** The joins of the group that begins now. The first of a new code takes the place of the former's. */
export function keptJoins(former: readonly string[]): Pick<Set<string>, 'has' | 'add'> {
  const used = new Set(former);
  return {
    has: (seal) => used.has(seal),
    add(seal) {
      used.add(seal);
      void inTurn(() => stored.set([...used])).catch(warn);
      return used;
    },
  };
}
