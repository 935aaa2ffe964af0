/*
 * Puts the turns of the conversation into a section that folds, and gives their list all that a
 * press on a turn may lead to. What repeats, plays or changes a turn comes from the conversation;
 * what leads to the sign-in or to a planned trip is made here. A running trip check and an answer
 * that is still being written are handed over beside the finished turns.
 */
import type { RefObject } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { openSignIn } from '@/account/signIn/openSignIn';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { CollapsibleSection } from '@/core/ui/CollapsibleSection';
import { lateView } from '@/core/ui/lateView';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { shownTripCheck } from '@/saving/check/shownTripCheck';

import { placeAmongTurns } from './latestTurn';
import { screenTexts } from './screenTexts';
import type { ShownConversation } from './useConversation';

const CommandHistoryList = lateView(() =>
  import('../conversation/CommandHistoryList').then((file) => file.CommandHistoryList),
);

const TripCheckNotice = lateView(() =>
  import('@/saving/check/TripCheckNotice').then((file) => file.TripCheckNotice),
);

/**
 * These handlers stand outside the component, so the list gets the same functions on each render.
 */
const signInForPlannedTrip = () => openSignIn({ reason: 'save_trip' });
const signInForPlanLimit = () => openSignIn({ reason: 'account_required' });
/**
 * A trip without an href has nowhere to go, so a press on it does nothing.
 */
const openPlannedTrip = ({ href }: { href?: string }) => void (href && pushOnce(href));

type Props = {
  talk: ShownConversation;
  anchor: RefObject<View | null>;
  scroll: RefObject<ScrollView | null>;
  onLayout: () => void;
  onToggle: () => void;
};

/** All turns of the conversation, the newest at the end. */
export function RecentChats({ talk, anchor, scroll, onLayout, onToggle }: Props) {
  const t = useTexts(screenTexts);
  const { audio, conversation, history, lastId } = talk;
  // answerPart is compared with null below, not tested for truth: an empty text still counts as an
  // answer that has begun.
  const { lastResult, answerPart, whomToCall } = audio;
  const { notice: check } = useStore(shownTripCheck);
  // Only the last turn can get another context, and only if its result carries one; else the list
  // gets null instead of lastId.
  const canChange = !!(lastResult?.contextResolution || lastResult?.conversationContext);
  // The outer view is there to be measured through anchor. Without collapsable={false} Android may
  // drop a view that only lays out, and the ref would find nothing.
  return (
    <View ref={anchor} collapsable={false} onLayout={onLayout}>
      <CollapsibleSection
        icon="history"
        title={t('audio.recent_chats')}
        subtitle={t('audio.recent_chats_subtitle')}
        count={history.entries.length}
        expanded={talk.isOpen}
        onToggle={onToggle}
        testID="recent-commands-section"
      >
        <View style={styles.turns}>
          <CommandHistoryList
            history={history.entries}
            notice={
              check
                ? { at: placeAmongTurns(check), view: <TripCheckNotice scroll={scroll} /> }
                : undefined
            }
            writing={
              answerPart === null
                ? undefined
                : { request: audio.partialText, text: answerPart, whomToCall }
            }
            plannedTrips={talk.plans}
            isSignedIn={talk.isSignedIn}
            hasAccount={talk.hasAccount}
            contextChangeItemId={canChange ? lastId : null}
            onContextChange={conversation.changeContext}
            onRerun={conversation.rerun}
            onRunCommand={conversation.runMatch}
            onPlayAgain={conversation.playAgain}
            onOpenPlannedTrip={openPlannedTrip}
            onSignInForPlannedTrip={signInForPlannedTrip}
            onSignInForPlanLimit={signInForPlanLimit}
          />
        </View>
      </CollapsibleSection>
    </View>
  );
}

const styles = StyleSheet.create({ turns: { gap: space.xl, padding: space.l } });
