import { canFollow } from '../../../../src/sentences/koreanParticles';
import { plainText } from '../../../planner/words/plainText';

const word = /[\p{L}\p{M}\d'’-]+/gu;

/** The shortest piece of a message that holds all of these plain words, as the traveller has written it. */
export function pieceWith(said: string[], message: string): string | null {
  const words = [...message.matchAll(word)];
  const plain = words.map(([one]) => plainText(one));
  const sought = said.flatMap((one) => one.match(word) ?? []);
  const holds = (from: number, to: number) => {
    const piece = plain.slice(from, to + 1).join(' ');
    return sought.every((one) => piece.includes(one));
  };
  let best: [number, number] | null = null;
  for (let to = 0; to < words.length; to += 1) {
    let from = to;
    while (from >= 0 && !holds(from, to)) from -= 1;
    if (from >= 0 && (!best || to - from < best[1] - best[0])) best = [from, to];
  }
  if (!best || !sought.length) return null;
  const [first, last] = [words[best[0]]!, words[best[1]]!];
  return message.slice(first.index, last.index + last[0].length);
}

/** What Koreans write behind a name, and what stands before the one that takes another's place. */
const particle =
  /(?<=[가-힣]{2}|\s[가-힣])(?:에서도|에도|이랑|하고|에서|까지|부터|으로|은|는|을|를|도|에|로|랑)$/;
const replaced = /^.*(?:말고|대신에?|빼고)\s+/;

/** "에펠탑도" is called "에펠탑", and of "museum 말고 Camp Nou" only the second is meant. */
export function nameAlone(piece: string): string {
  const name = piece.replace(replaced, '');
  const found = particle.exec(name);
  return found && canFollow(name.slice(0, found.index), found[0])
    ? name.slice(0, found.index)
    : name;
}
