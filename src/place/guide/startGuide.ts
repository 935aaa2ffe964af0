import { mediaVolume } from '@/platform/sound/mediaVolume';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { isCurrentlyOpen } from '@/trips/timing/openNow';
import { getLanguageCode } from '@/speaking/audioGuide';
import { tellPhoneIsSilent } from '@/speaking/tellPhoneIsSilent';

import { streamGuide } from './audioGuideService';
import type { GuideFacts, GuideMode } from './guidePrompt';
import { createGuideSpeaker } from './guideSpeaker';
import { beginGuide, guideState, stopGuide } from './guideState';
import { textsToTell } from './textsToTell';

type Details = DestinationDetails | null | undefined;

/** For the assistant, which is asked in English. */
function factsOf(stop: TripStop, details: Details): GuideFacts {
  const isOpen = isCurrentlyOpen(details?.parsed_open_hours, details?.timezone);
  return {
    name: stop.name ?? '',
    region: stop.formatted_address ?? undefined,
    openNow: isOpen === null ? undefined : isOpen ? 'Open now' : 'Closed now',
    rating: details?.rating ?? undefined,
  };
}

/** Tells of a place in the app's language. Ends when all of it is written. */
export async function startGuide(stop: TripStop, details: Details, mode: GuideMode): Promise<void> {
  const texts = textsToTell(stop, details);
  if (!texts) return;

  const place = stopKeyOf(stop);
  const language = getLanguageCode();
  const speaker = createGuideSpeaker({ speechLanguage: language });
  const change = beginGuide(place, speaker, mode !== 'sections');
  const isAudible = await mediaVolume.ringsNormally().catch(() => true);
  if (speaker.stopped) return;
  if (!isAudible) {
    void stopGuide(place);
    return tellPhoneIsSilent();
  }
  await streamGuide({
    facts: factsOf(stop, details),
    details: texts,
    mode,
    speaker,
    language,
    onSentence(text) {
      const sentences = [...guideState.state.sentences, text];
      change({ sentences });
      speaker.whenIdle(() => change({ heard: sentences.length }));
    },
    onFallback: () => change({ isWriting: false, readsInstead: true }),
  });
  change({ isWriting: false });
  speaker.whenIdle(() => change({ isSpeaking: false }));
}
