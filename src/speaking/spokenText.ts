import type { DestinationDetails } from '@/records/destination';

/** Without the signs of Markdown, as it can be shown and cut anywhere. */
export const withoutMarkdown = (text: string): string =>
  text
    .replace(/^[^\S\n]*[*-][^\S\n]+/gm, '')
    .replace(/\*\*([^*]+)\*\*/g, '$1')
    .replace(/\*([^*\n]+)\*/g, '$1')
    .replace(/^#+[^\S\n]*/gm, '');

/** A text as people read it in one go: no signs, no addresses, no lines. */
export const readableText = (text: string | null | undefined): string =>
  withoutMarkdown(text ?? '')
    .replace(/https?:\/\/[^\s()（）]*/g, '')
    .replace(/[(（]\s*[)）]/g, '')
    .replace(/\[([^\]]+)\]/g, '$1')
    .replace(/\s+/g, ' ')
    .trim();

/** The same for a voice, with a pause where a colon or bracket is. */
export const stripMarkdownForTTS = (text: string | null | undefined): string =>
  readableText(text)
    // "10:30" is a time.
    .replace(/(?<!\d(?=[:：]\d))[:：]\s*/g, '. ')
    .replace(/[(（]([^()（）]+)[)）]/g, ', $1, ')
    .replace(/\s+·\s+/g, ', ')
    .replace(/\s+/g, ' ')
    .replace(/\.+/g, '.')
    .trim();

export type GuideSectionKey =
  'ways_explore' | 'history' | 'photo_spots' | 'tips' | 'books' | 'trails' | 'activities' | 'food';

/** In the order in which the guide of a place tells them. */
export const GUIDE_SECTION_ORDER: readonly GuideSectionKey[] = [
  'ways_explore',
  'history',
  'photo_spots',
  'tips',
  'books',
  'trails',
  'activities',
  'food',
];

interface GuideSection {
  key: GuideSectionKey;
  content: string;
}

type Details = DestinationDetails | null | undefined;

/** What there is to tell about a place. `only` names the sections that are wanted, in their order. */
export const collectGuideSections = (
  details: Details,
  { only = GUIDE_SECTION_ORDER }: { only?: readonly GuideSectionKey[] } = {},
): GuideSection[] =>
  only.flatMap((key) => {
    const text: unknown = details?.[key];
    const content = typeof text === 'string' ? readableText(text) : '';
    return content ? [{ key, content }] : [];
  });

export const hasGuideContent = (details: Details): boolean =>
  collectGuideSections(details).length > 0;

export const buildGuideSourceText = (details: Details): string =>
  collectGuideSections(details)
    .map(({ content }) => content)
    .join('\n\n');
