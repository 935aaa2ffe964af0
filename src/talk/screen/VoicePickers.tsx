/*
 * Shows the sheets a request may open: which trip, which place, a voice to download, and the
 * consent. Each is first mounted when the conversation asks for it, and then stays mounted so that
 * it can slide away with its content. Closing a choice answers it with null, so the conversation
 * isn't left waiting.
 */
import { useState } from 'react';

import { lateView } from '@/core/ui/lateView';
import { useAfterSheet } from '@/core/ui/useAfterSheet';

import type { ShownConversation } from './useConversation';

const ConsentSheet = lateView(() =>
  import('@/account/consent/ConsentSheet').then((file) => file.ConsentSheet),
);
const TripSelectionModal = lateView(() =>
  import('../composer/TripSelectionModal').then((file) => file.TripSelectionModal),
);
const DestinationSelectionModal = lateView(() =>
  import('../composer/DestinationSelectionModal').then((file) => file.DestinationSelectionModal),
);
const VoiceDownloadSheet = lateView(() =>
  import('@/languages/VoiceDownloadSheet').then((file) => file.VoiceDownloadSheet),
);

/** What was asked last, for as long as the sheet with it slides away. */
function useLast<T>(value: T | null): T | null {
  const [last, setLast] = useState(value);
  // Setting state while rendering makes React render again at once; the comparison with last ends
  // that after one round. When value goes from a list to null, last still holds the list and is
  // returned.
  if (value !== null && value !== last) setLast(value);
  return value ?? last;
}

/** The questions that a request may lead to. */
export function VoicePickers({ talk }: { talk: ShownConversation }) {
  const { conversation } = talk;
  const afterSheet = useAfterSheet();
  const trips = useLast(talk.trips);
  const places = useLast(talk.places);
  // False has to become null here, as useLast keeps whatever isn't null: a plain false would
  // replace true and unmount the sheet before it has slid away.
  const wasAskedToAgree = useLast(talk.consent.showConsentModal || null);
  const wasOffered = useLast(talk.voiceToGet) !== null;
  return (
    <>
      {trips && (
        <TripSelectionModal
          visible={!!talk.trips}
          trips={trips}
          onSelectTrip={conversation.pickTrip}
          onClose={() => conversation.pickTrip(null)}
        />
      )}
      {places && (
        <DestinationSelectionModal
          visible={!!talk.places}
          destinations={places}
          onSelectDestination={conversation.pickPlace}
          onClose={() => conversation.pickPlace(null)}
        />
      )}
      {wasOffered && (
        <VoiceDownloadSheet
          language={talk.voiceToGet}
          onClose={conversation.closeVoiceOffer}
          onTypeInstead={() => {
            // The offer is closed first, and the focus is left to afterSheet, as the sheet is
            // still on its way out.
            conversation.closeVoiceOffer();
            afterSheet(conversation.focusField);
          }}
        />
      )}
      {wasAskedToAgree && <ConsentSheet consent={talk.consent} />}
    </>
  );
}
