const sign = '(?:[$€£]|usd|eur|gbp)';
const word =
  '(?:euros?|dollars?|dolares|pounds?|libras|bucks|欧元|美元|ユーロ|ドル|유로|달러|يورو|دولار)';
const money = new RegExp(
  `(?:${sign} ?(\\d[\\d.,]*)( ?k)?|(\\d[\\d.,]*)( ?k)? ?(?:${sign}|${word}))( ?(?:per|a|pro|par|por|al|/) ?(?:day|tag|jour|dia))?`,
  'u',
);

/** What one person can spend in a day: below the first they are thrifty, above the second generous. */
const modest = 110;
const ample = 350;

/** How far a sum of money goes, and the text without it. */
export function readBudget(text: string) {
  const found = money.exec(text);
  const digits = (found?.[1] ?? found?.[3] ?? '').replace(/[.,](?=\d{3})|[.,]\d*$/g, '');
  const sum = Number(digits) * ((found?.[2] ?? found?.[4]) ? 1000 : 1);
  const level = (days: number, people: number): 1 | 2 | 3 => {
    const daily = found?.[5] ? sum / people : sum / days / people;
    return daily < modest ? 1 : daily > ample ? 3 : 2;
  };
  return { level: sum > 0 ? level : null, rest: found ? text.replace(found[0], ' ') : text };
}
