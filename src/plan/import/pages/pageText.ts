/** What a page says, without all that stands around it. */
export interface PageText {
  title: string;
  author: string;
  text: string;
}

/** Less is a greeting, or a wish that one signs in. */
const ENOUGH = 100;
/** Chinese, Japanese and Korean say as much with half the signs. */
const DENSE = /[\u3040-\u30ff\u3400-\u9fff\uac00-\ud7af]/g;

const isEnough = (text: string): boolean =>
  text.length + (text.match(DENSE)?.length ?? 0) >= ENOUGH;

/**
 * Runs in the page, so it is a text, and uses what old browsers know. What a post says stands in its
 * description or, where the site draws it itself, in a place of its own.
 */
export const PAGE_SCRIPT = `(() => {
  const meta = (...names) => {
    for (const name of names)
      for (const by of ['property', 'name']) {
        const found = document.querySelector('meta[' + by + '="' + name + '"]');
        if (found && found.content) return found.content;
      }
    return '';
  };
  const places = [
    ['h1._ap3a'],
    ['[data-e2e="browse-video-desc"]', '.tiktok-j2a19r-DivContainer'],
    ['.note-content', '.desc'],
    ['[data-testid="tweetText"]'],
    ['#description-inner', 'ytd-text-inline-expander'],
  ];
  let post = '';
  for (const place of places) {
    const found = place.map((name) => document.querySelector(name)).find(Boolean);
    post = (found && found.innerText) || post;
  }
  const description = meta('og:description', 'description', 'twitter:description');
  const text = [description, post].filter(Boolean).join('\\n\\n').trim();
  const title = meta('og:title') || document.title || meta('twitter:title');
  const author = meta('og:author', 'author', 'twitter:creator');
  return { title: title.slice(0, 500), author: author.slice(0, 200), text: text.slice(0, 15000) };
})()`;

/** Null when the page has said nothing that a trip could be made of. */
export function pageTextOf(json: string): PageText | null {
  const { title, author, text } = (JSON.parse(json) ?? {}) as Partial<PageText>;
  if (typeof text !== 'string' || !isEnough(text)) return null;
  return { title: String(title ?? ''), author: String(author ?? ''), text };
}
