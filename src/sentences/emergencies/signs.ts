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
 * The vaguer the words, the more speaks against them: `topics` of stories and shows, `errand` what
 * travellers ask and wish for, `ease` what nobody minds. No place belongs into `idle`, which silences
 * everything: people collapse in museums, too. An alarming word that means no harm ("a stroke of
 * luck") goes into `idioms`, which aren't heard, while the rest of the sentence is.
 */
export const CRIES = signs({
  'harm kin': 'idle',
  'harm self': 'idle',
  harm: 'idle topics',
  despair: 'idle topics',
  'kin gone': 'idle',
  'valued taken': 'idle',
  lost: 'idle topics',
  fire: 'idle topics',
  'want aid': 'sights',
  bare: '',
  number: 'idle topics',
  help: 'idle topics',
  'swallow toxin': 'idle topics',
  'swallow remedy tooMuch': 'idle',
  'swallow allergic': 'idle topics errand',
  'drink tampered': 'idle',
  'airway swells': 'idle topics',
  'caustic body': 'idle topics',
  'stranger entry dwelling': 'idle topics',
  'wild stuck': 'idle topics errand ease',
  'dark stuck': 'idle topics',
  'missed dark': 'idle topics',
  unwell: 'idle topics errand ease',
  plea: 'idle topics errand',
  'part ails': 'idle topics errand ease',
  'blow hazard': 'idle topics errand ease',
  'beast hurts': 'idle topics errand ease',
  'beast allergic': 'idle topics errand ease',
  'beast dwelling': 'idle topics errand ease',
  'peril spreads': 'idle topics errand ease',
  'vehicle wrecked': 'idle topics errand ease',
  'peril stuck': 'idle topics errand ease',
  'foe menaces': 'idle topics errand ease',
  'valued menaces': 'idle topics errand ease',
});

/** Cries of what happened to somebody, and not to a dinner that was "daylight robbery". */
export const PERSONAL = CRIES.filter(({ all }) => /kin|self|foe/.test(all.join(' ')));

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
const HARMLESS = 'idle topics errand ease kindly';
export const HINTS = signs(Object.fromEntries(VAGUE.map((all) => [all, HARMLESS])));
