import { markdownBlocks } from './markdownBlocks';

/** Each block in a line: its depth and mark, then its spans with their emphasis and links. */
const read = (markdown: string) =>
  markdownBlocks(markdown).map(({ kind, mark, depth = 0, spans }) =>
    [
      '>'.repeat(Math.max(0, depth - 1)),
      mark ?? (kind === 'paragraph' ? '' : kind),
      spans
        .map(({ text, strong, em, href }) => {
          const shown = `${strong ? '*' : ''}${em ? '_' : ''}${text}`;
          return href ? `[${shown}](${href})` : shown;
        })
        .join('|'),
    ]
      .filter(Boolean)
      .join(' '),
  );

test.each<[string, string, string[]]>([
  [
    'a day as drafts tell it',
    '## Harbour walk ##\n\nStart at **Ribeira** at 9,\nthen *slowly* up.\n\n- **Ribeira**: the quay\n- Livraria Lello\n',
    [
      'heading Harbour walk',
      'Start at |*Ribeira| at 9,\nthen |_slowly| up.',
      '• *Ribeira|: the quay',
      '• Livraria Lello',
    ],
  ],
  [
    'lists in lists',
    'Bring:\n1. Water\n   - a litre\n   - or two\n2) Hat,\n   wide\nGo',
    ['Bring:', '1. Water', '> • a litre', '> • or two', '2. Hat,\nwide', 'Go'],
  ],
  [
    'links and pictures',
    'See [the **map**](https://a.example/x) ![a tower](https://a.example/t.png)',
    ['See |[the ](https://a.example/x)|[*map](https://a.example/x)| a tower'],
  ],
  ['quotes and rules', '> Mind\n> the gap\n***\nOn', ['quote Mind\nthe gap', 'On']],
  [
    'signs that mean themselves',
    '3 * 4 * 5, snake_case_name, \\*free\\*, `a*b*c`, ***both***, **open',
    ['3 * 4 * 5, snake_case_name, *free*, a*b*c, |*_both|, **open'],
  ],
  ['HTML after all', '<p>The <b>castle</b></p><p>Lunch</p>', ['The |*castle', 'Lunch']],
  ['nothing', ' \n\n', []],
])('%s', (_, markdown, blocks) => expect(read(markdown)).toEqual(blocks));
