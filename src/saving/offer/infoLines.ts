import { assistantName } from '@/assistant/assistantModels';
import type { LanguageNeeds } from '@/languages/languageNeeds';

import { languageList } from '../nameLists';
import type { CardParts } from './cardParts';
import { offerTexts } from './offerTexts';
import type { InfoLine } from './offlineCard.types';
import type { OfflineDownloadState } from './offlineDownloadState';

type Key = keyof typeof offerTexts.rows;

const upperFirst = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** What the phone can do already, and what it never will. */
function languageLines({ languages, covered }: LanguageNeeds, coming: string[]): InfoLine[] {
  const unsupported = (part: 'photo' | 'voice') =>
    languages.filter((one) => one[part].state === 'unsupported').map(({ language }) => language);
  const both = covered.photo.filter((code) => covered.voice.includes(code));
  const only = (codes: string[]) => codes.filter((code) => !both.includes(code));
  const lines: [Key, InfoLine['tone'], string[]][] = [
    ['offlineDownload.info_both_ready', 'ok', both],
    ['offlineDownload.info_photo_ready', 'ok', only(covered.photo)],
    ['offlineDownload.info_voice_ready', 'ok', only(covered.voice)],
    ['offlineDownload.info_photo_unsupported', 'muted', unsupported('photo')],
    ['offlineDownload.info_voice_unsupported', 'muted', unsupported('voice')],
    ['offlineDownload.info_voice_coming_google', 'muted', coming],
  ];
  return lines
    .filter(([, , codes]) => codes.length)
    .map(([key, tone, codes]) => ({
      tone,
      text: upperFirst(offerTexts.t(key, { languages: languageList(codes), count: codes.length })),
    }));
}

export function infoLines(
  { assistant }: OfflineDownloadState,
  { picture, missingAssistant }: CardParts,
): InfoLine[] {
  const { needs, needsNuvi, voiceComingFromGoogle } = picture;
  const ready = missingAssistant ? missingAssistant.upgradeFrom?.name : assistant?.name;
  const lines: InfoLine[] = ready
    ? [{ tone: 'ok', text: offerTexts.t('offlineDownload.info_assistant_ready', { name: ready }) }]
    : [];
  if (needs?.checking)
    lines.push({ tone: 'muted', text: offerTexts.t('offlineDownload.info_checking') });
  else if (needs) lines.push(...languageLines(needs, voiceComingFromGoogle));
  if (needsNuvi.length)
    lines.push({
      tone: 'muted',
      text: offerTexts.t('offlineDownload.info_needs_nuvi', {
        languages: languageList(needsNuvi),
        name: assistantName('nuvi'),
      }),
    });
  return lines;
}
