import { type RichBlock, richTextBlocks, type RichSpan } from './richTextBlocks';

const HEADING = /^ {0,3}#{1,6}\s+(.*?)[\s#]*$/;
const ITEM = /^(\s*)(?:[-*+•]|(\d{1,3})[.)])\s+(.*)$/;
const QUOTE = /^\s*>\s?(.*)$/;
/** A line across the text, or the edge of a piece of code. */
const RULE = /^\s*(?:([-*_])(?:\s*\1){2,}|(?:```|~~~).*)\s*$/;
/** A sign that means itself, code, a picture's name, a link, strong, emphasis. */
const INLINE =
  /\\([!-/:-@[-`{-~])|`([^`]+)`|!\[([^\]]*)\]\([^)]*\)|\[([^\]]+)\]\(<?([^\s)>]+)>?[^)]*\)|(\*\*|(?<!\w)__)(?=\S)(.+?)(?<=\S)\6(?!\*)|(\*|(?<!\w)_)(?=\S)(.+?)(?<=\S)\8(?!\w)/gs;
const IS_HTML = /<\/(p|li|h[1-6]|div)>/i;

function spansOf(text: string, look: Omit<RichSpan, 'text'> = {}): RichSpan[] {
  const spans: RichSpan[] = [];
  let at = 0;
  const write = (words: string) => {
    if (!words) return;
    const last = spans.at(-1);
    // A sign that was written with a backslash belongs to the words around it.
    if (last && last.strong === look.strong && last.em === look.em && last.href === look.href)
      last.text += words;
    else spans.push({ ...look, text: words });
  };
  for (const match of text.matchAll(INLINE)) {
    const [whole, sign, code, picture, label, href, , strong, , em] = match;
    write(text.slice(at, match.index));
    at = match.index + whole.length;
    if (label) spans.push(...spansOf(label, { ...look, href }));
    else if (strong) spans.push(...spansOf(strong, { ...look, strong: true }));
    else if (em) spans.push(...spansOf(em, { ...look, em: true }));
    else write(sign ?? code ?? picture);
  }
  write(text.slice(at));
  return spans;
}

/**
 * The text of a piece of Markdown in the same blocks as HTML. Line ends stay where the writer has set
 * them. A text that is HTML after all is read as such.
 */
export function markdownBlocks(markdown: string): RichBlock[] {
  if (IS_HTML.test(markdown)) return richTextBlocks(markdown);
  const blocks: (Omit<RichBlock, 'spans'> & { lines: string[] })[] = [];
  /** How far the lists are indented that the last item stands in. */
  let indents: number[] = [];
  let isOpen = false;

  const begin = (block: Omit<RichBlock, 'spans'>, line: string) => {
    if (block.kind !== 'item') indents = [];
    blocks.push({ ...block, lines: [line] });
    isOpen = block.kind !== 'heading';
  };
  for (const line of markdown.replace(/<br\s*\/?>/gi, '\n').split(/\r?\n/)) {
    const [, heading] = HEADING.exec(line) ?? [];
    const [, indent, number, item] = ITEM.exec(line) ?? [];
    const [, quote] = QUOTE.exec(line) ?? [];
    const last = blocks.at(-1);
    if (!line.trim() || RULE.test(line)) isOpen = false;
    else if (heading !== undefined) begin({ kind: 'heading' }, heading);
    else if (item !== undefined) {
      indents = [...indents.filter((one) => one < indent.length), indent.length];
      begin({ kind: 'item', mark: number ? `${number}.` : '•', depth: indents.length }, item);
    } else if (quote !== undefined && !(isOpen && last?.kind === 'quote'))
      begin({ kind: 'quote' }, quote);
    // Few writers mean the item above by a line that begins at the edge.
    else if (isOpen && (last!.kind !== 'item' || /^\s/.test(line)))
      last!.lines.push((quote ?? line).trim());
    else begin({ kind: 'paragraph' }, line.trim());
  }
  return blocks
    .map(({ lines, ...block }) => ({ ...block, spans: spansOf(lines.join('\n').trim()) }))
    .filter(({ spans }) => spans.length > 0);
}
