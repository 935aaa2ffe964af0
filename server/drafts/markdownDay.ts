import type { Telling } from '../trips/hours/dayTitle';
import { tellDay } from '../trips/hours/tellDay';
import type { StoredDay } from '../trips/trips';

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
 * A day as a draft tells it: its title, what there is to know of it, and its stops at a glance. Without
 * a `telling` its text is still being written.
 */
export function markdownDay(day: StoredDay, visits: string[], telling: Telling | null): string {
  const { details } = telling ? tellDay(day, telling).record : {};
  const text = details?.match(/<p>.*?<\/p>/gs) ?? [];
  return [
    `## ${plain(day.record.name ?? '')}`,
    ...text.map(paragraph),
    visits.map((name) => `- ${plain(name)}`).join('\n'),
  ]
    .filter(Boolean)
    .join('\n\n');
}
