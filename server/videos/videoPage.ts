/*
 * Builds the page of a film as one HTML string. The name, the page's address and the link to the
 * trip come from outside the template and pass through quoted before they enter it. The addresses
 * of film and picture are the page's own with a file name added, so the address must come without
 * a query.
 */
import { escapeHtml } from '../planner/days/render';
import type { TripWords } from '../planner/words/tripWords';

/**
 * An empty name is allowed and gives way to the app's name; a tripLink of null leaves the link out
 * of the page.
 */
interface Shown {
  name: string;
  /** Of this page. */
  address: string;
  /** The trip itself, where its owner has opened it to others. */
  tripLink: string | null;
  words: TripWords;
}

/**
 * Makes text fit for attributes too. The quotes are replaced last, since escaping the ampersand
 * afterwards would spoil the &quot; just written.
 */
const quoted = (text: string) => escapeHtml(text).replace(/"/g, '&quot;');

/** What friends see in any browser, with the picture and title that chats show beside the link. */
export function videoPage({ name, address, tripLink, words }: Shown): string {
  const title = quoted(name || 'Velmora');
  const at = quoted(address);
  // Arabic is the one language set from right to left. The heading finds its own direction, as a
  // trip's name may be in another language than the page. The film is muted because browsers
  // commonly block autoplay with sound.
  return `<!doctype html><html lang="${words.language}" dir="${words.language === 'ar' ? 'rtl' : 'ltr'}">
<meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title} · Velmora</title>
<meta property="og:type" content="video.other"><meta property="og:title" content="${title}">
<meta property="og:url" content="${at}"><meta property="og:image" content="${at}/film.jpg">
<meta property="og:video" content="${at}/film.mp4"><meta property="og:video:type" content="video/mp4">
<style>
  body { margin: 0; min-height: 100vh; display: flex; flex-direction: column; align-items: center;
    justify-content: center; gap: 1rem; background: #0b2530; color: #fff; font: 1rem/1.5 system-ui }
  h1 { margin: 1rem 1rem 0; font-size: 1.4rem; text-align: center }
  video { max-width: 100%; max-height: 76vh; border-radius: 1rem; background: #000 }
  a { padding: .7rem 1.4rem; border-radius: 2rem; background: #fff; color: #0f3d4c;
    font-weight: 600; text-decoration: none }
  p { margin: 0 0 1rem; opacity: .7 }
</style>
<h1 dir="auto">${title}</h1>
<video src="${at}/film.mp4" poster="${at}/film.jpg" controls autoplay muted loop playsinline></video>
${tripLink ? `<a href="${quoted(tripLink)}">${words.say('see_trip', {})}</a>` : ''}
<p>${words.say('made_with', {})}</p>`;
}
