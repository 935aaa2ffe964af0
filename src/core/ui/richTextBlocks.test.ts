import { richTextBlocks } from './richTextBlocks';

/** Each block in a line: its mark, then its spans with their emphasis and links. */
const read = (html: string) =>
  richTextBlocks(html).map(({ kind, mark, spans }) =>
    [
      mark ?? (kind === 'paragraph' ? null : kind),
      spans
        .map(({ text, strong, em, href }) => {
          const shown = strong ? `*${text}*` : em ? `_${text}_` : text;
          return href ? `[${shown}](${href})` : shown;
        })
        .join(''),
    ]
      .filter(Boolean)
      .join(' '),
  );

test.each<[string, string, string[]]>([
  ['text alone', 'Fish &amp; chips&nbsp;&#8364;9', ['Fish & chips\u00a0€9']],
  [
    'paragraphs, emphasis and line ends',
    '<p><strong>10:00</strong> The\n  castle,<br/> <em>early</em></p><p></p><p>Lunch</p>',
    ['*10:00* The castle,\n_early_', 'Lunch'],
  ],
  [
    'lists',
    '<h3>Bring</h3><ul><li><p>Water</p></li><li>Hat</li></ul><ol><li>Go</li><li>Rest</li></ol>End',
    ['heading Bring', '• Water', '• Hat', '1. Go', '2. Rest', 'End'],
  ],
  [
    'a link',
    '<a class="x" href="https://a.example/?b=1&amp;c=2">Tickets</a>',
    ['[Tickets](https://a.example/?b=1&c=2)'],
  ],
  [
    'what is not allowed leaves its text, and scripts nothing',
    '<p onclick="x()">A<img src=x onerror="x()"><script>alert("<p>1</p>")</script> <u>b</u></p><style>p{}</style>',
    ['A b'],
  ],
  ['broken markup', 'At 9 < 10 <b>late</b></i></div><a', ['At 9 < 10 *late*', '<a']],
])('%s', (_, html, blocks) => expect(read(html)).toEqual(blocks));
