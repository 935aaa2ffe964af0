/** Whether two words differ in one letter, or in two that changed places. */
function isSlip(one: string, other: string): boolean {
  const shorter = Math.min(one.length, other.length);
  let start = 0;
  while (start < shorter && one[start] === other[start]) start += 1;
  let end = 0;
  while (end < shorter - start && one.at(-1 - end) === other.at(-1 - end)) end += 1;
  const [here, there] = [one, other].map((word) => word.slice(start, word.length - end));
  if (!here || !there) return (here + there).length === 1;
  return here.length === there.length && (here.length === 1 || here === there[1] + there[0]);
}

/** Speech is often written down without its apostrophes, and as it sounds. */
const shortened = (text: string): string =>
  text
    .replace(/\bwanna\b/g, 'want to')
    .replace(/\bgonna\b/g, 'going to')
    .replace(/\bimma\b/g, "i'm going to")
    // Spanish: "he perdido al niño"
    .replace(/\b(a|de)l\b/g, '$1 el')
    // "J'veux", "j'vais"
    .replace(/\bj'(?=[b-df-gj-np-tvxz])/g, 'je ')
    .replace(/\b(is|are|was|has|have|does|did|do|could|would|wo|ca)nt\b/g, "$1n't")
    .replace(/\b(he|she|there|that|someone|somebody)s\b/g, "$1's")
    .replace(/\b(i|we|they|you)(m|ve|re)\b/g, (word, who, verb) =>
      word === 'were' ? word : `${who}'${verb}`,
    );

/** "I need an ambulence" and "he isnt breathing", with the known words as they are spelt. */
export const withoutSlips = (text: string, known: string[]): string =>
  shortened(text).replace(/[a-z]{5,}/g, (word) =>
    known.includes(word) ? word : (known.find((one) => isSlip(word, one)) ?? word),
  );
