import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button, type ButtonProps } from '@/core/ui/Button';
import { lateView } from '@/core/ui/lateView';
import type { DestinationDetails } from '@/records/destination';
import type { TripStop } from '@/records/trip';
import { isDestinationStop, stopKeyOf } from '@/trips/facts/stopKey';
import { useStopAudioOnBlur } from '@/speaking/useStopAudioOnBlur';

import type { GuideSheetProps } from './GuideSheet';
import { forgetGuide, guideState, stopGuide } from './guideState';
import { guideTexts } from './guideTexts';
import { textsToTell } from './textsToTell';

const GuideSheet = lateView<GuideSheetProps>(() =>
  import('./GuideSheet').then((file) => file.GuideSheet),
);

type Props = Pick<ButtonProps, 'wide' | 'small'> & {
  stop: TripStop;
  /** As the card has loaded them. Undefined: they are still on their way. */
  details: DestinationDetails | null | undefined;
};

/** Lets a place be told aloud. The guide ends with a second press, or when the screen is left. */
export function GuideButton({ stop, details, ...look }: Props) {
  const t = useTexts(guideTexts);
  const place = stopKeyOf(stop);
  const isSpeaking = useStore(guideState, (state) => state.isSpeaking && state.place === place);
  const [isOpen, setOpen] = useState(false);
  useStopAudioOnBlur(() => stopGuide(place));

  function open() {
    forgetGuide(place);
    if (textsToTell(stop, details)) setOpen(true);
  }
  // Nobody has written about a traveller's own places.
  if (!isDestinationStop(stop)) return null;
  return (
    <>
      <Button
        {...look}
        kind="secondary"
        icon={isSpeaking ? 'stop' : 'headphones'}
        title={t(isSpeaking ? 'audio_guide.stop' : 'audio_guide.guide_me')}
        about={stop.name ?? undefined}
        disabled={details === undefined}
        onPress={isSpeaking ? () => void stopGuide(place) : open}
      />
      <GuideSheet visible={isOpen} onClose={() => setOpen(false)} stop={stop} details={details} />
    </>
  );
}
