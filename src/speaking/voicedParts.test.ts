import { voicedParts } from './voicedParts';

const note = '[A fortress from 1515 at the river. Dress modestly.]';

/** What an English voice reads stands in brackets. */
test.each([
  ['de', `Heute ist Tag 2. Torre de Belém: ${note}\nAchtung: St. Paul's Cathedral: Geschlossen.`],
  ['de', `Ja. ${note}\n10:30 – Museum\n12:00 – The Savoy`],
  ['de', 'Auf dem Programm: Tower of London, Museum of the Home und The Shard.'],
  ['fr', `Au programme : The High Line et Old Town Square. ${note}`],
  ['es', `Come algo ligero. ${note}`],
  ['es', `Sal antes de las 10:00. ${note}\nNo.`],
  ['zh', `今天：Tower Bridge。Tower Bridge：${note}`],
  ['zh', '[Tower Bridge]'],
  ['ja', `今日は2日目です。${note}\n10:30 – Museum`],
  ['ko', `오늘은 2일차입니다. Tower Bridge: ${note}`],
  ['ar', `ستزور Tower Bridge. ${note}`],
])('%s: %s', (language, marked) => {
  const read = voicedParts(marked.replace(/[[\]]/g, ''), language).map((part) =>
    part.language === 'en-US' ? part.text.replace(/^(\s*)([^]*?)(\s*)$/, '$1[$2]$3') : part.text,
  );
  expect(read.join('')).toBe(marked);
});

test.each(['en-US', 'es-ES'])(
  'what may be either goes on with the voice before it: %s',
  (language) => {
    const before = { text: '', language };
    expect(voicedParts('Closed on Sundays.', 'es-ES', before)).toMatchObject([{ language }]);
  },
);
