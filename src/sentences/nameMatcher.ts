import { normalizeText, stripFiller } from './stripFiller';

/** A word, or two neighbouring characters of a script that writes none apart. */
interface Unit {
  text: string;
  weight: number;
  isCjk: boolean;
}
interface Prepared {
  compact: string;
  units: Unit[];
}

const CJK = '\\u3040-\\u30ff\\u3400-\\u9fff\\uf900-\\ufaff\\uac00-\\ud7af';
const RUNS = new RegExp(`[${CJK}]+|[^ ${CJK}]+`, 'g');
const IS_CJK = new RegExp(`^[${CJK}]`);

function unitsOf(run: string): Unit[] {
  if (!IS_CJK.test(run)) return [{ text: run, weight: run.length, isCjk: false }];
  if (run.length === 1) return [{ text: run, weight: 1, isCjk: true }];
  return Array.from({ length: run.length - 1 }, (_, at) => ({
    text: run.slice(at, at + 2),
    weight: 2,
    isCjk: true,
  }));
}

const prepare = (plain: string): Prepared => ({
  compact: plain.replaceAll(' ', ''),
  units: (plain.match(RUNS) ?? []).flatMap(unitsOf),
});

function editDistance(a: string, b: string): number {
  let row = Array.from({ length: b.length + 1 }, (_, at) => at);
  for (let i = 1; i <= a.length; i += 1) {
    const next = [i];
    for (let j = 1; j <= b.length; j += 1) {
      const changed = (row[j - 1] ?? 0) + (a[i - 1] === b[j - 1] ? 0 : 1);
      next.push(Math.min(changed, (row[j] ?? 0) + 1, (next[j - 1] ?? 0) + 1));
    }
    row = next;
  }
  return row[b.length] ?? 0;
}

/** Short words have to be the same: Rome isn't Roma, but Nice isn't Nile either. */
const LONGEST_EXACT = 4;
const LEAST_SIMILARITY = 0.7;

function wordSimilarity(a: string, b: string): number {
  if (a === b) return 1;
  const longer = Math.max(a.length, b.length);
  if (longer <= LONGEST_EXACT) return 0;
  const similarity = 1 - editDistance(a, b) / longer;
  return similarity >= LEAST_SIMILARITY ? similarity : 0;
}

function share(unit: Unit, { compact, units }: Prepared): number {
  if (unit.isCjk) return units.some(({ isCjk, text }) => isCjk && text === unit.text) ? 1 : 0;
  const words = units.filter(({ isCjk }) => !isCjk);
  const best = Math.max(0, ...words.map(({ text }) => wordSimilarity(unit.text, text)));
  const isInside = unit.text.length > LONGEST_EXACT && compact.includes(unit.text);
  return isInside ? 1 : best;
}

/** How much of `from` is found in `into`, from 0 to 1. */
function coverage(from: Prepared, into: Prepared): number {
  const total = from.units.reduce((sum, { weight }) => sum + weight, 0);
  const found = from.units.reduce((sum, unit) => sum + unit.weight * share(unit, into), 0);
  return total && found / total;
}

/** The words said count most. Of two names that hold them all, the shorter one is likelier. */
function similarity(query: Prepared, name: Prepared): number {
  if (query.compact === name.compact) return 1;
  const said = coverage(query, name);
  return said && Math.min(0.95, 0.85 * said + 0.1 * coverage(name, query));
}

export interface NameMatcher {
  /** From 0 to 1, how well a name fits what was said. */
  (name: string | null | undefined): number;
  /** Whether anything was said that could be a name. */
  named: boolean;
}

/** Compares names with what a traveller called them, said in one way or another. */
export function nameMatcher(...queries: (string | null | undefined)[]): NameMatcher {
  const said = new Set(queries.map((query) => stripFiller(query ?? '')));
  said.delete('');
  const prepared = [...said].map(prepare);
  const whole = new Set(queries.map((query) => normalizeText(query ?? '')));
  const score = (name: string | null | undefined): number => {
    const plain = normalizeText(name ?? '');
    if (!plain) return 0;
    // "ベレンの塔" has a word that is left out of requests.
    if (prepared.length && whole.has(plain)) return 1;
    const own = prepare(plain);
    return Math.max(0, ...prepared.map((query) => similarity(query, own)));
  };
  return Object.assign(score, { named: prepared.length > 0 });
}
