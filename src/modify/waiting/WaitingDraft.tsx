/*
 * Shows a banner on the trip's page while a draft waits, worded by the draft's state, with a
 * button into the editor. A draft in the state 'changed' can also be discarded here, after a
 * question. The draft itself belongs to `page.waitingDraft`, so after a reset the banner changes
 * or goes only through its `refresh`.
 */
import { useFocusEffect } from 'expo-router';
import { useRef, useState } from 'react';
import { View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { dialog } from '@/core/ui/dialog';
import type { TripDraft } from '@/records/draft';
import type { CardPage } from '@/trips/cardPage.types';

import { userTripDraftsApi } from '../draft/userTripDraftsApi';
import { openModify } from '../openModify';
import { askToReset } from './askToReset';
import { resetTexts } from './resetTexts';
import type { useWaitingDraft } from './useWaitingDraft';
import { waitingTexts } from './waitingTexts';

type Props = {
  page: CardPage & { waitingDraft: ReturnType<typeof useWaitingDraft> };
};

/** The way back to changes that were left before they were saved, or their end. */
export function WaitingDraft({ page }: Props) {
  const t = useTexts(waitingTexts, resetTexts);
  const { draft, isNew, refresh } = page.waitingDraft;
  const [isResetting, setResetting] = useState(false);
  const card = useRef<View>(null);
  const isShown = useRef(false);
  // The callback is a new function at each render, so the effect runs again after renders too. The
  // ref limits it to the first run of a mount; otherwise the page could jump back to the card
  // while somebody scrolls.
  useFocusEffect(() => {
    if (isShown.current) return;
    isShown.current = true;
    // Whoever comes back from the editor may stand further down.
    if (isNew)
      card.current?.measureInWindow((_, top) => void (top < 0 && page.reveal(card.current)));
  });

  // Has to stay below the hooks, which must run in the same order at every render.
  if (!draft || !page.trip) return null;
  const { id, user_id } = page.trip;
  const { state, reason } = draft;
  const isRunning = state === 'running';

  async function reset(draftId: TripDraft['id']): Promise<void> {
    setResetting(true);
    // A failure is told and then swallowed, so the draft is read again either way and the buttons
    // stay blocked until that is done.
    await userTripDraftsApi
      .discardChanges({ id, userId: Number(user_id) }, draftId)
      .catch((error) => dialog.notice(getNetworkErrorMessage(error)));
    await refresh();
    setResetting(false);
  }
  // The text keys are put together from `state`, so each state needs a title, a text and an open
  // label in `waitingTexts`. A refusal shows its own reason where there is one.
  // `collapsable={false}` keeps Android from flattening the view away, which measuring it depends
  // on.
  return (
    <View ref={card} collapsable={false}>
      <Banner
        kind={isRunning ? 'info' : 'warning'}
        icon={isRunning ? 'sparkles' : 'edit'}
        title={t(`modify.waiting_${state}_title`)}
        text={(state === 'refused' && reason) || t(`modify.waiting_${state}_text`)}
      >
        <Button
          small
          title={t(`modify.waiting_${state}_open`)}
          disabled={isResetting}
          onPress={() => openModify(id)}
        />
        {state === 'changed' && (
          <Button
            small
            kind="secondary"
            title={t('modify.cta_reset')}
            busy={isResetting}
            onPress={() => askToReset(() => void reset(draft.id))}
          />
        )}
      </Banner>
    </View>
  );
}
