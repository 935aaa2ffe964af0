import type { StoredDay } from '../trips/trips';

const textIn = (html: string) =>
  html
    .replace(/<[^>]*>/g, '')
    .replace(/&lt;/g, '<')
    .replace(/&gt;/g, '>')
    .replace(/&amp;/g, '&')
    .trim();

const plain = (html: string) => textIn(html).replace(/[\\`*_[\]<>]/g, '\\$&');

/** "20:00 Dinner at Izuu" */
export const headingOf = (html: string) =>
  textIn(/<strong>(.*?)<\/strong>/s.exec(html)?.[1] ?? '').replace(/(?<=^[\d:]+)–[\d:]+/, '');

const paragraph = (html: string) =>
  html
    .split(/<strong>(.*?)<\/strong>/s)
    .map((part, at) => (at % 2 ? `**${plain(part)}**` : plain(part)))
    .filter(Boolean)
    .join(' ');

/** A day as a draft tells it: its title, what is written of it, and its stops at a glance. */
export function markdownDay(day: StoredDay, visits: string[], isWritten: boolean): string {
  const text = isWritten ? (day.record.details?.match(/<p>.*?<\/p>/gs) ?? []) : [];
  return [
    `## ${plain(day.record.name ?? '')}`,
    ...text.map(paragraph),
    visits.map((name) => `- ${plain(name)}`).join('\n'),
  ]
    .filter(Boolean)
    .join('\n\n');
}
