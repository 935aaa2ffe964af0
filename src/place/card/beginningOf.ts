const LONGEST = 200;

/** The first words of a long Markdown text; null for one that is short enough to be read whole. */
export function beginningOf(markdown: string): string | null {
  if (markdown.length <= LONGEST) return null;
  // Half a sign or half a word would stand at the end.
  const cut = markdown.slice(0, LONGEST).replace(/[\uD800-\uDBFF]$/, '');
  const words = cut.replace(/\s+\S{0,20}$/, '');
  const isStrong = words.split('**').length % 2 === 0;
  return `${words.replace(/[\s.,;:!?。、，]+$/, '')}${isStrong ? '**' : ''}…`;
}
