import type { SharedFile, SharedItem } from '@/platform/app/launchLinks.types';

import {
  getMimeTypeFromPath,
  isImageMimeType,
  isValidMimeType,
  sanitizeFileName,
} from './sharedFiles';
import {
  extractDomain,
  extractUrlsFromText,
  getPlatformFromDomain,
  isValidUrl,
  sanitizeUrl,
} from './sharedLinks';
import { sharedTexts } from './sharedTexts';

const MAX_FILES_COUNT = 5;
const MAX_TEXT_LENGTH = 50_000;
/** Apps share a link with its title. What is longer is the plan itself, and may have links in it. */
const LONGEST_TITLE = 200;

/** A file of a kind that a trip can be made of. */
export type AcceptedFile = SharedFile & { fileName: string; mimeType: string };

/** What another app has shared, as the traveller sees it and as it is imported. */
export interface ProcessedShareIntent {
  type: 'url' | 'image' | 'images' | 'file' | 'text' | 'unknown';
  url?: string;
  /** Those of the text. */
  urls?: string[];
  text?: string;
  files?: AcceptedFile[];
  isSupported: boolean;
  /** Why it can't be imported, or what of it is left out. */
  validationError?: string;
  metadata?: { domain?: string; platform?: string; title?: string };
}

const { t } = sharedTexts;

const sanitizeText = (text: string | null | undefined): string =>
  (text ?? '').replace(/[\0-\x08\x0b\x0c\x0e-\x1f\x7f]/g, '').slice(0, MAX_TEXT_LENGTH);

function aboutLink(url: string): ProcessedShareIntent['metadata'] {
  const domain = extractDomain(url);
  return domain ? { domain, platform: getPlatformFromDomain(domain) } : {};
}

function ofLink(webUrl: string, title: SharedItem['title']): ProcessedShareIntent {
  const refused = (url: string, validationError: string) =>
    ({ type: 'url', url, isSupported: false, validationError }) as const;
  const url = sanitizeUrl(webUrl);
  if (!url) return refused(webUrl, t('share.harmful_link'));
  if (!isValidUrl(url)) return refused(url, t('share.invalid_link'));
  const metadata = { ...aboutLink(url), ...(title && { title: sanitizeText(title) }) };
  return { type: 'url', url, isSupported: true, metadata };
}

function ofFiles(shared: readonly SharedFile[]): ProcessedShareIntent {
  const left = shared.length > MAX_FILES_COUNT ? [t('share.only_first_files')] : [];
  const accepted: AcceptedFile[] = [];
  for (const file of shared.slice(0, MAX_FILES_COUNT)) {
    const fileName = sanitizeFileName(file.fileName);
    const mimeType =
      file.mimeType || getMimeTypeFromPath(file.path) || getMimeTypeFromPath(fileName);
    if (!mimeType) left.push(t('share.unknown_type', { name: fileName }));
    else if (!isValidMimeType(mimeType)) left.push(t('share.unsupported_type', { name: fileName }));
    else accepted.push({ ...file, fileName, mimeType });
  }
  if (!accepted.length)
    return { type: 'file', files: [], isSupported: false, validationError: left.join('; ') };

  const arePhotos = accepted.every(({ mimeType }) => isImageMimeType(mimeType));
  // Of documents only one is read at a time.
  const files = arePhotos ? accepted : accepted.slice(0, 1);
  left.push(...accepted.slice(files.length).map(({ fileName }) => fileName));
  return {
    type: !arePhotos ? 'file' : files.length > 1 ? 'images' : 'image',
    files,
    isSupported: true,
    ...(left.length && { validationError: t('share.skipped', { files: left.join('; ') }) }),
  };
}

function ofText(shared: string): ProcessedShareIntent {
  const text = sanitizeText(shared);
  if (!text)
    return { type: 'unknown', isSupported: false, validationError: t('share.nothing_in_text') };
  const urls = extractUrlsFromText(text).filter(sanitizeUrl);
  const [url] = urls;
  if (!url) return { type: 'text', text, isSupported: true };
  if (text.trim() === url) return { type: 'url', url, isSupported: true, metadata: aboutLink(url) };
  const domain = (urls.length === 1 && extractDomain(url)) || undefined;
  return { type: 'text', text, urls, isSupported: true, metadata: { domain } };
}

/** The link counts before the files, and these before the text. */
export function processShareIntent({
  webUrl,
  title,
  text,
  files,
}: SharedItem): ProcessedShareIntent {
  if (webUrl) return ofLink(webUrl, title);
  if (files?.length) return ofFiles(files);
  if (text) return ofText(text);
  return { type: 'unknown', isSupported: false, validationError: t('share.nothing_supported') };
}

/** The page that the trip stands on, if it isn't in the shared text itself. */
export function importLinkOf({ isSupported, type, url, urls, text }: ProcessedShareIntent) {
  if (!isSupported) return null;
  if (type === 'url') return url!;
  const first = urls?.[0];
  return first && text!.length - first.length <= LONGEST_TITLE ? first : null;
}

export function getImportActionLabel({ type, files }: ProcessedShareIntent): string {
  if (type === 'image') return t('share.analyze_image');
  if (type === 'images') return t('share.analyze_images', { count: files?.length ?? 0 });
  if (type === 'file') return t('share.import_from_file');
  return t('share.create_from_text');
}
