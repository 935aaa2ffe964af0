import { canFollow } from './koreanParticles';

/** What ends a word that tells of something, in front of the place: "妹の誕生日に", "開いている", "친구들이랑". */
const JAPANESE =
  /(?<=..|[^\u3040-\u309f])(?:(?<=[いただるすうくむ])(?:よね?|ね|なあ?|わ|もん)|(?<=て[るた])の|(?:付き|つき|あり|なし|込み)の|から|まで|[ちじ]ゃう|いいや|もう(?:十分|終わり)|[しれけ]そう|[にでへなるたはがをもくいて])(?=[^\u3040-\u309f])/g;
const KOREAN =
  /(?<=[가-힣])(?:에게서|에게|에서|까지|부터|동안|이랑|랑|하고|마다|처럼|없이|위해|이나|는|은|를|을|으로|로|이|가|에)$|^(?:때|뒤|후|전|첫|대신|말고|좋은|많은|않은|싼)$|(?:하러|으러|보러|먹러|쓰고|가고|타고|하게|있게|없게|않게|듣게|[자족]용)$/;

/** How a Korean sentence ends that nobody has closed with a sign: "너무 피곤해 호텔로". "타워" is a tower. */
const SENTENCE =
  /(?:니다|[해워파려어아세에]요|싶어|졸려|불러|[볼할갈]래|없다|(?:온|겠|었|았|했)다|[오프]네|[곤심답편울급복못루험잡발착]해|[됐했봤었았]고|^와|[^타샤라파]워|[아고]파)$/;
/** After a letter that ends in a consonant, as in 많아 and 늦었어. Towns have a vowel there: 시칠리아. */
const AFTER_CONSONANT = /[아어네]$/;

function sentenceEnd(word: string): RegExpExecArray | null {
  const end = AFTER_CONSONANT.exec(word);
  return end?.index && canFollow(word.slice(0, end.index), '은') ? end : SENTENCE.exec(word);
}

/** What somebody wants to do there is no place: "네 명이 먹을". */
const isWished = /^(?:먹을|묵을|잘|갈|볼|할|쉴|만한|좋은|있는)$/;
const isNumber = /^ *(?:\d|[一二三四五]泊)/;
const isTold = /(?<!と|とこ)[\u3040-\u309f]$/;
const isKana = /^[\u3040-\u309f]+$/;

interface Part {
  from: number;
  to: number;
}

function japaneseParts(text: string): Part[] {
  const ends = [...text.matchAll(JAPANESE)].filter(
    // "みなと公園" is one name.
    ({ index }) => index > 4 || !isKana.test(text.slice(0, index)),
  );
  const starts = [0, ...ends.map(({ 0: end, index }) => index + end.length)];
  return starts.map((from, at) => ({ from, to: ends[at]?.index ?? text.length }));
}

/** "있는" and "여는" tell of what follows, after any letter. */
const canEnd = (word: string, end: RegExpExecArray) =>
  end.index === 0 || end[0] === '는' || canFollow(word.slice(0, end.index), end[0]);

/** No name ends with these. */
const isClear = /^(?:에서|에게|까지|부터|이랑|하고)/;

function koreanParts(text: string): Part[] {
  const parts: Part[] = [{ from: 0, to: text.length }];
  for (const { 0: word, index } of text.matchAll(/[^ ]+/g)) {
    const end = sentenceEnd(word) ?? KOREAN.exec(word);
    const next = index + word.length + 1;
    const isLast = next >= text.length;
    if (!end || !canEnd(word, end) || (isLast && !isClear.test(end[0]))) continue;
    parts.at(-1)!.to = index + end.index;
    if (!isLast) parts.push({ from: next, to: text.length });
  }
  return parts;
}

/**
 * Japanese and Korean name a place last, after all that is told of it. Only what a search is for may
 * stand between: "ナポリで8時".
 */
export function placeAtEnd(text: string): Part {
  const parts = /[가-힣]/.test(text) ? koreanParts(text) : japaneseParts(text);
  const isPlace = ({ from, to }: Part) => {
    const part = text.slice(from, to);
    return (
      !!part.trim() &&
      !isNumber.test(part) &&
      !isWished.test(part) &&
      (!isTold.test(part) || isKana.test(part))
    );
  };
  return parts.findLast(isPlace) ?? parts[0];
}
