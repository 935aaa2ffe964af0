import type { DayItinerary } from '../../src/records/trip';

const textIn = (html: string) =>
  html
    .replace(/<[^>]*>/g, '')
    .replace(/&lt;/g, '<')
    .replace(/&gt;/g, '>')
    .replace(/&amp;/g, '&')
    .trim();

const plain = (html: string) => textIn(html).replace(/[\\`*_[\]<>]/g, '\\$&');

const paragraph = (html: string) =>
  html
    .split(/<strong>(.*?)<\/strong>/s)
    .map((part, at) => (at % 2 ? `**${plain(part)}**` : plain(part)))
    .filter(Boolean)
    .join(' ');

/**
 * A day as a draft tells it: its title, and what there is to know of it. Until that is written, its
 * stops at a glance.
 */
export function markdownDay(
  { name, details }: DayItinerary,
  visits: string[],
  isWritten: boolean,
): string {
  const text = (isWritten && details?.match(/<p>.*?<\/p>/gs)) || [];
  return [
    `## ${plain(name ?? '')}`,
    ...text.map(paragraph),
    text.length ? '' : visits.map((name) => `- ${plain(name)}`).join('\n'),
  ]
    .filter(Boolean)
    .join('\n\n');
}
