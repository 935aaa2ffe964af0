const FIRST = 0xac00;
const ENDINGS = 28;
const RIEUL = 8;
/** Towns whose names end as if with a particle. */
const TOWNS =
  /(?:오슬로|삿포로|카이로|몬테카를로|오타와|을지로|충무로|퇴계로|세종로|테헤란로|대로)$/;

/**
 * Whether a particle can follow a word: 을 follows a consonant and 를 a vowel. Where it can't, the
 * letters belong to the name, as in "한옥마을" and "종로".
 */
export function canFollow(word: string, particle: string): boolean {
  if (TOWNS.test(word + particle.charAt(0))) return false;
  const ending = (word.charCodeAt(word.length - 1) - FIRST) % ENDINGS;
  if (/^[을은과]/.test(particle)) return ending > 0;
  if (/^이/.test(particle)) return ending > 0;
  if (/^[를는와가]/.test(particle)) return ending === 0;
  if (/^으로/.test(particle)) return ending > 0 && ending !== RIEUL;
  if (/^로/.test(particle)) return ending === 0 || ending === RIEUL;
  return true;
}
