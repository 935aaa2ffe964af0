/**
 * How people call for help: each sign is a row of lists in the languages' tables, of which each has to be
 * heard, in any order. So "my arm" and "hanging" need no list of all that can hang: a new way to say one
 * of the two goes into its own list. Some lists, in the order of a call:
 * `kin` whoever it happens to, `part` of a body and what `ails` it, `unwell` states of a whole person,
 * `harm` what nobody says of anything harmless; `foe` who `menaces`; `peril` what `spreads`;
 * `blow` a fall or knock at a `hazard`; `wild` places where one gets `stuck`; `valued` things `taken`.
 *
 * That the same words can mean no harm ("a stroke of luck", "the police museum") is known to `urgencyOf`.
 */
export const CRIES = [
  'harm',
  'despair',
  'kin gone',
  'valued taken',
  'lost',
  'fire',
  'want aid',
  'bare',
  'number',
  'help',
  'swallow toxin',
  'swallow remedy tooMuch',
  'drink tampered',
  'airway swells',
  'caustic body',
  'stranger entry dwelling',
  'wild stuck',
  'unwell',
  'plea',
  'part ails',
  'blow hazard',
  'beast hurts',
  'beast dwelling',
  'peril spreads',
  'vehicle wrecked',
  'peril stuck',
  'foe menaces',
  'valued menaces',
];

/** What nobody says who needs no help: the whole request is the call. */
export const UNMISTAKABLE = ['unmistakable'];

/** What is said of things that do no harm: "I laughed so hard", "lovely", "an hour to kill". */
export const HARMLESS = ['harmless'];

/** Cries that the way to a place doesn't end. */
export const WORSE_THAN_LOST = CRIES.filter(
  (sign) => !/^(?:lost|want aid|bare|help|plea)$/.test(sign),
);

/** What may tell of trouble: "and now he …", "they … us". */
export const HINTS = [
  'stuck',
  'self ails',
  'kin ails',
  'foe onset',
  'foe victim',
  'self menaces',
  'kin blow',
  'gone',
];
