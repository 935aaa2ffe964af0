const twelve = 'one|two|three|four|five|six|seven|eight|nine|ten|eleven|twelve';

/** Stands for "at the latest". */
export const latestSign = '\u0002';

/** How people say something in English, German, French and Spanish, and a way that is simpler to read. */
const turns: [said: string, written: string][] = [
  [
    '(?:before the|vor (?:dem|den)|avant (?:la|les)|antes de las?) (?:crowds?|rush|queues?|andrang|massen|foule|files?|colas?|multitud)',
    '',
  ],
  ["(?<!\\p{L})(pas|plus) d'", '$1 de '],
  // "Antes" is earlier too.
  [
    '(?<!\\p{L})antes del? (?=(?:la |el )?(?:comer|comida|almorzar|almuerzo|cenar|cena)(?!\\p{L}))',
    'previo al ',
  ],
  ['(?<!\\p{L})(?:le )?repas (?:de|du) midi', 'dejeuner'],
  // "At eleven, not a minute before"
  [
    ',? ?(?:(?:and|und|et|y) )?(?:not|ni|pas|keine?|nicht) (?:even )?(?:an?|one|una?|une|eine)? ?(?:single |sola? |seule )?(?:minuto?|minute|second|sekunde|seconde|segundo) (?:before|earlier|sooner|antes|avant|plus tot|fruher|eher|vorher)(?!\\p{L})',
    '',
  ],
  ['(?<!\\p{L})(?:sleep|lie) in(?!\\p{L})', 'start later'],
  ['(?<!\\p{L})(?:faire )?la grasse matinee', 'commencer plus tard'],
  ['(?<!\\p{L})dormir hasta tarde', 'empezar mas tarde'],
  // "The fountain is nicer at night"
  [
    "(?:, |(?<!\\p{L}))(?:is|are|ist|sind|est|c'est|es|son|would be|ware|serait|seria|(?:ca|ce|cela) serait|das ware|(?:it|that)(?:'d| would) be) (?:(?:much|even|viel|noch|encore|bien|mucho|aun) )?(?:better|nicer|prettier|schoner|besser|mieux|plus beau|plus belle|plus joli|plus jolie|mejor|mas bonit[oa])(?= )",
    '',
  ],
  [
    '(?<!\\p{L})(?:ist|sind|ware) (\\p{L}[\\p{L} ]{3,25}?) (?:viel |noch )?(?:schoner|besser)(?!\\p{L})',
    '$1',
  ],
  // "Like 3ish", "genre 17h", "sobre las cinco"
  ['(?<=\\d)(?: |-)?ish(?!\\p{L})', ''],
  // "…, 9 on Tuesday"
  ['(?<=, |(?<!\\p{L})(?:and|und|et|y) )(?=\\d{1,2} (?:on|am|le|el) \\p{L})', 'at '],
  ['(?<!\\p{L})no early (?:starts?|mornings?)', 'start later'],
  [
    '(?<!\\p{L})(?:kein fruher start|nicht (?:so|zu) fruh (?:los|anfangen|raus|aufstehen))',
    'spater anfangen',
  ],
  [
    '(?<!\\p{L})(?:pas de depart matinal|pas (?:trop|si) tot)(?= ?(?:$|[,.;]))',
    'commencer plus tard',
  ],
  // "Rather the castle than the tower"
  ['(?<!\\p{L})rather (.{3,40}?) than ', '$1 instead of '],
  ['(?<!\\p{L})lieber (.{3,40}?) als ', '$1 statt '],
  ['(?<!\\p{L})plutot (.{3,40}?) que ', '$1 au lieu de '],
  // "No later than eight"
  [
    '(?<!\\p{L})(?:(?:by )?(?:no|not) later than|latest(?: at)?|bis spatestens|spatestens(?: um)?|nicht spater als|au plus tard(?: a)?|pas plus tard que|a mas tardar(?: a las?)?|no mas tarde de(?: las?)?) ',
    ` ${latestSign} at `,
  ],
  [
    '(?<!\\p{L})(?:like|around|about|roughly|say|by) (?=\\d|half past|quarter)(?!\\d+ (?:min|hour))',
    'at ',
  ],
  ['(?<!\\p{L})(?:so )?(?:gegen|circa|ca\\.?|ungefahr um|etwa um|so um) (?=\\p{L}|\\d)', 'um '],
  ['(?<!\\p{L})(?:genre|environ|vers(?: les)?) (?=\\d)', 'a '],
  ['(?<!\\p{L})(?:sobre|tipo|hacia|a eso de) las? ', 'a las '],
  // "Just push dinner to 8", unlike "just dinner"
  [
    '(?<!\\p{L})just (?=(?:push|move|shift|put|make|start|trim|take|give|add|lighten|change|swap|drop|skip|remove)(?!\\p{L}))',
    '',
  ],
  // "Half six"
  [`(?<!\\p{L})(?:at )?half (?:past )?(?=(?:\\d|${twelve})(?!\\p{L}))`, 'at half past '],
];
const patterns = turns.map(([said, written]) => [new RegExp(said, 'gu'), written] as const);

export const likeWritten = (plain: string): string =>
  patterns.reduce((text, [said, written]) => text.replace(said, written), plain);

/** "Nothing before 9", where no date is left that this could be. */
export const withHours = (text: string): string =>
  text.replace(
    /(?<!\p{L})(before|after|until|till|from|vor|nach|ab|bis|avant|apres|jusqu'a) (?=\d{1,2}(?: ?$| ?[,.;!?\ue800-\uefff]| (?:on|in|am|at|the|every|each|please|bitte|le|la)(?!\p{L})))/gu,
    '$1 at ',
  );
