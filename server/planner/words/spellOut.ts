const choice = /\(([^()[\]]*)\)|\[([^()[\]]*)\]/;

/** All that a short form stands for. `(a|b)` is either, and `[a]` perhaps: "mov(e|ing) [it]" are four. */
export function spellOut(short: string): string[] {
  const found = choice.exec(short);
  if (!found) return [short.replace(/\s+/g, ' ').trim()];
  const [all, either, perhaps = ''] = found;
  const choices = either === undefined ? ['', ...perhaps.split('|')] : either.split('|');
  return [...new Set(choices.flatMap((one) => spellOut(short.replace(all, () => one))))];
}

/** The same for a list with commas, of which those in brackets separate nothing. */
export const spelt = (list: string): string[] =>
  (list.match(/(?:\([^)]*\)|\[[^\]]*\]|[^,])+/g) ?? []).flatMap(spellOut).filter(Boolean);
