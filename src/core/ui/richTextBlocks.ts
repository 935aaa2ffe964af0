export interface RichSpan {
  text: string;
  strong?: true;
  em?: true;
  href?: string;
}

export interface RichBlock {
  kind: 'paragraph' | 'heading' | 'item' | 'quote';
  /** Before an item: a dot or its number. */
  mark?: string;
  /** How many lists an item stands in. */
  depth?: number;
  spans: RichSpan[];
}

const TOKEN = /<!--[\s\S]*?-->|<(\/?)([a-z][a-z0-9]*)((?:"[^"]*"|'[^']*'|[^'"<>])*)>|[^<]+|</gi;
const HREF = /(?:^|\s)href\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/i;
/** What stands in these is no text. */
const SILENT = new Set(['script', 'style', 'template', 'title', 'noscript', 'iframe']);
const HEADINGS = new Set(['h1', 'h2', 'h3', 'h4']);
const BLOCKS = new Set(['p', 'div', 'ul', 'ol', 'li', 'blockquote', ...HEADINGS]);

const NAMED: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: '\u00a0',
  ndash: '–',
  mdash: '—',
  hellip: '…',
  bull: '•',
  middot: '·',
  deg: '°',
  euro: '€',
  lsquo: '‘',
  rsquo: '’',
  ldquo: '“',
  rdquo: '”',
};

function decode(text: string): string {
  return text.replace(/&(?:#(x[0-9a-f]{1,6}|\d{1,7})|([a-z]+));/gi, (whole, code, name) => {
    if (name) return Object.hasOwn(NAMED, name) ? NAMED[name] : whole;
    const point = /^x/i.test(code) ? parseInt(code.slice(1), 16) : Number(code);
    return point > 0 && point <= 0x10ffff ? String.fromCodePoint(point) : '';
  });
}

/**
 * The text of a piece of HTML, as far as it is made of paragraphs, headings, lists, quotes, emphasis
 * and links. Any other element only leaves its text.
 */
export function richTextBlocks(html: string): RichBlock[] {
  const blocks: RichBlock[] = [];
  const lists: { ordered: boolean; count: number }[] = [];
  const links: (string | undefined)[] = [];
  let [strong, em, quotes] = [0, 0, 0];
  let silent: string | null = null;
  let isOpen = false;

  const begin = (block: Omit<RichBlock, 'spans'>) => {
    blocks.push({ ...block, spans: [] });
    isOpen = true;
  };
  function write(text: string): void {
    if (!isOpen && !text.trim()) return;
    if (!isOpen) begin({ kind: quotes > 0 ? 'quote' : 'paragraph' });
    const { spans } = blocks.at(-1)!;
    const isLineStart = /(^|[ \n])$/.test(spans.at(-1)?.text ?? '');
    const words = isLineStart ? text.replace(/^ /, '') : text;
    if (!words) return;
    const href = links.at(-1);
    spans.push({
      text: words,
      ...(strong > 0 && { strong: true }),
      ...(em > 0 && { em: true }),
      ...(href && { href }),
    });
  }
  function startItem(): void {
    const list = lists.at(-1) ?? { ordered: false, count: 0 };
    const mark = list.ordered ? `${++list.count}.` : '•';
    begin({ kind: 'item', mark, depth: Math.max(1, lists.length) });
  }

  for (const [token, slash, tag, attributes = ''] of html.matchAll(TOKEN)) {
    const name = tag?.toLowerCase();
    const ends = slash === '/';
    if (silent) {
      if (ends && name === silent) silent = null;
      continue;
    }
    if (!name) {
      if (!token.startsWith('<!--')) write(decode(token.replace(/[ \t\r\n\f]+/g, ' ')));
      continue;
    }
    const step = ends ? -1 : 1;
    if (SILENT.has(name)) {
      if (!ends) silent = name;
    } else if (name === 'strong' || name === 'b') strong = Math.max(0, strong + step);
    else if (name === 'em' || name === 'i') em = Math.max(0, em + step);
    else if (name === 'br') write('\n');
    else if (name === 'a') {
      const [, double, single, bare] = HREF.exec(attributes) ?? [];
      if (ends) links.pop();
      else links.push(decode(double ?? single ?? bare ?? '') || undefined);
    } else if (BLOCKS.has(name)) {
      const last = blocks.at(-1);
      // Many editors put a paragraph into each item.
      if (name === 'p' && !ends && isOpen && last?.kind === 'item' && !last.spans.length) continue;
      isOpen = false;
      if (name === 'blockquote') quotes = Math.max(0, quotes + step);
      else if (name === 'ul' || name === 'ol') {
        if (ends) lists.pop();
        else lists.push({ ordered: name === 'ol', count: 0 });
      } else if (name === 'li' && !ends) startItem();
      else if (HEADINGS.has(name) && !ends) begin({ kind: 'heading' });
    }
  }
  return blocks.filter(({ spans }) => spans.some(({ text }) => text.trim()));
}
