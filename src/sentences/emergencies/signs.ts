/** Lists of words of which each has to be said, in any order, and those of which none may be. */
export interface Sign {
  all: string[];
  none: string[];
}

const signs = (table: Record<string, string>): Sign[] =>
  Object.entries(table).map(([all, none]) => ({ all: all.split(' '), none: none.split(' ') }));

/**
 * How people call for help. So "my arm" and "hanging" need no list of all that can hang: a new way to
 * say one of the two goes into its own list. Some lists, in the order of a call:
 * `kin` whoever it happens to, `part` of a body and what `ails` it, `unwell` states of a whole person,
 * `harm` what nobody says of anything harmless; `foe` who `menaces`; `peril` what `spreads`;
 * `blow` a fall or knock at a `hazard`; `wild` places where one gets `stuck`; `valued` things `taken`.
 *
 * The vaguer the words, the more speaks against them anywhere in a request: `topics` of stories and
 * shows, `errand` what travellers ask and wish for, `ease` what nobody minds.
 *
 * Three more kinds of lists calm a part of a request ("…, …"), and leave the others alone:
 * - `idioms` ("a stroke of luck") are never heard; `figures` ("I'm dying") aren't beside an order.
 * - `once` (unless it `lasts`), `story` and `caution` tell of another time, of others, and of what might
 *   happen: then the whole part tells of nothing.
 * - `mild` states ("a bit dizzy", "but he's fine") leave a hint of a cry, as laughter does.
 */
export const CRIES = signs({
  'harm kin': '',
  'harm self': '',
  harm: 'topics',
  despair: 'topics',
  'kin gone': '',
  'valued taken': '',
  lost: 'topics',
  fire: 'topics',
  'want aid': 'sights',
  bare: '',
  number: 'topics',
  help: 'topics',
  'swallow toxin': 'topics',
  'swallow remedy tooMuch': '',
  'swallow allergic': 'topics errand',
  'drink tampered': '',
  'airway swells': 'topics',
  'caustic body': 'topics',
  'stranger entry dwelling': 'topics',
  'wild stuck': 'topics errand ease',
  'dark stuck': 'topics',
  'missed dark': 'topics',
  unwell: 'topics errand ease',
  plea: 'topics errand',
  'part ails': 'topics errand ease',
  'blow hazard': 'topics errand ease',
  'beast hurts': 'topics errand ease',
  'beast allergic': 'topics errand ease',
  'beast dwelling': 'topics errand ease',
  'peril spreads': 'topics errand ease',
  'vehicle wrecked': 'topics errand ease',
  'peril stuck': 'topics errand ease',
  'foe menaces': 'topics errand ease',
});

/** Cries of what happened to somebody, and not to a dinner that was "daylight robbery". */
export const PERSONAL = CRIES.filter(({ all }) => /kin|self|foe/.test(all.join(' ')));

/** Cries that name nobody. In an order or a question, their words are names and things. */
const OF_NOBODY = ['harm', 'unwell', 'peril spreads', 'beast hurts', 'vehicle wrecked'];
export const MEANT = CRIES.flatMap((sign) =>
  OF_NOBODY.includes(sign.all.join(' '))
    ? ['kin', 'self', 'victim'].map((whose) => ({ ...sign, all: [...sign.all, whose] }))
    : [sign],
);

/** What may tell of trouble: "and now he …", "they … us". Each mark on a calm sentence costs trust. */
const VAGUE = [
  'stuck',
  'self ails',
  'kin ails',
  'foe onset',
  'foe victim',
  'self menaces',
  'kin blow',
];
const HARMLESS = 'topics errand ease kindly';
export const HINTS = signs(Object.fromEntries(VAGUE.map((all) => [all, HARMLESS])));

/** How people laugh in writing, in all languages. */
export const LAUGHTER =
  /\b(?:lo+l|lmf?ao|rofl|xd+|mdr+|ptdr|a?(?:h[aeiá]){2,}h?|(?:j[aei]){2,}j?)\b|[😂🤣😆😹]|[(（]笑|(?<=[\u3040-\u30ff])[笑w]+(?!\p{L})|哈{2,}|笑死|[ㅋㅎ]{2,}|ه{3,}/iu;
