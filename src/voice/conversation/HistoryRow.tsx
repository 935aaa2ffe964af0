/*
 * Draws one turn of the voice history: the time, the request with its verdict, and below them the
 * outcome. shownTurn decides from the entry, the plan and the sign-in what reply, verdict and
 * offers there are, and the row only lays them out. Each press goes out through the deeds, except
 * a reply's link, which the row opens itself. The row is memoized, so it is drawn again when a
 * prop, the locale, the texts or the colours change, and not because another row did.
 */
import type { Href } from 'expo-router';
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { VoicePlanNuviCard } from '@/plan/nuvi/VoicePlanNuviCard';
import { clock } from '@/platform/clock';

import type { VoiceDownloadView } from '../commands/command.types';
import type { VoiceDownloadRow } from '../downloads/voiceDownloads';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { replyTexts } from '../replies/replyTexts';
import { historyTexts } from './historyTexts';
import { ReplyBubble } from './ReplyBubble';
import { shownTurn } from './shownTurn';
import { VerdictEmoji } from './VerdictEmoji';
import { type VoiceDownloadAction, VoiceDownloadBubble } from './VoiceDownloadBubble';

/** What can be done with a turn. The functions stay the same while the list is shown. */
export interface TurnDeeds {
  copy: (entry: CommandHistoryEntry) => void;
  share: (entry: CommandHistoryEntry) => void;
  playAgain: (entry: CommandHistoryEntry) => void;
  /**
   * Offered where shownTurn allows it. The chip says "run again" for an unlocked turn and "try
   * again" for the others.
   */
  rerun: (entry: CommandHistoryEntry) => void;
  changeContext: () => void;
  /**
   * Called only for a plan that has an href. Without one, a press on the bubble follows the
   * reply's link.
   */
  openPlan: (plan: VoicePlannedTrip) => void;
  signInForPlan: () => void;
  signInForLimit: () => void;
  download: (entry: CommandHistoryEntry, action: VoiceDownloadAction) => void;
}

type Props = {
  entry: CommandHistoryEntry;
  plan?: VoicePlannedTrip;
  download?: VoiceDownloadRow;
  /**
   * Read only together with a download row; alone it shows nothing.
   */
  downloadView?: VoiceDownloadView;
  isSignedIn: boolean;
  isCopied: boolean;
  canChangeContext: boolean;
  /**
   * Has to be the same object from one render of the list to the next: memo compares props by
   * identity, so a new object would draw every row again.
   */
  deeds: TurnDeeds;
};

/** A badge moves only when its turn has just ended. */
const NEW_ROW_MS = 5000;

/**
 * Read out by screen readers in place of the emoji. The key is the verdict itself, so each verdict
 * that shownTurn can give needs an entry here.
 */
const VERDICT_LABELS = {
  done: 'audio.command_executed',
  completed: 'audio.command_completed',
  failed: 'audio_reply.failed',
} as const;

function timeOf(timestamp: number, locale: string): string {
  // Digits stay Latin in every locale, where Arabic could otherwise show its own. Whether the
  // clock has 12 or 24 hours is still up to the locale.
  const options = { hour: '2-digit', minute: '2-digit', numberingSystem: 'latn' } as const;
  return new Date(timestamp).toLocaleTimeString(locale, options);
}

/** One turn: what was said, whether it went well, and what came of it. */
export const HistoryRow = memo(function HistoryRow({
  entry,
  plan,
  download,
  downloadView,
  isSignedIn,
  isCopied,
  canChangeContext,
  deeds,
}: Props) {
  const { colors } = useColors();
  const t = useTexts(historyTexts, replyTexts);
  const locale = useLocale();
  // Worked out once, when the row is mounted, and then kept. A row mounted 2 seconds after its
  // turn stays new at second 6, so a later render doesn't switch the animation off midway; one
  // mounted after 5 seconds or more never animates.
  const [isNew] = useState(() => clock.now() - entry.timestamp < NEW_ROW_MS);
  const { id, answer } = entry;
  const turn = shownTurn(entry, plan, isSignedIn);
  const { reply, verdict } = turn;
  // Decides whether the bubble can be pressed at all. A plan's href changes where the press leads,
  // but doesn't make a bubble without a link pressable.
  const link = reply?.link;
  // The plan's href goes before the link. The link is taken as present because this function is
  // handed to the bubble only when there is one.
  const open = () =>
    plan?.href
      ? deeds.openPlan(plan)
      : pushOnce({ pathname: link!.href, params: link!.params } as Href);
  // A condition that doesn't hold leaves false, undefined or an empty string in the list. These
  // are filtered out, so that chips.length counts real chips and no empty row of them is drawn. A
  // turn without an answer can still have chips, such as the one to run it again.
  const chips = [
    answer && (
      <Chip
        key="copy"
        icon={isCopied ? 'check' : 'copy'}
        title={t(isCopied ? 'audio.copied' : 'audio.copy')}
        label={t(isCopied ? 'audio.copied' : 'audio.copy_answer')}
        onPress={() => deeds.copy(entry)}
        testID={`copy-answer-button-${id}`}
      />
    ),
    answer && (
      <Chip
        key="share"
        icon="share"
        title={t('audio.share')}
        label={t('audio.share_answer')}
        onPress={() => deeds.share(entry)}
        testID={`share-answer-button-${id}`}
      />
    ),
    answer && (
      <Chip
        key="play"
        icon="speaker"
        title={t('audio_reply.play_again')}
        onPress={() => deeds.playAgain(entry)}
        testID={`history-play-again-${id}`}
      />
    ),
    canChangeContext && (
      <Chip
        key="context"
        icon="wand"
        title={t('audio.context_change')}
        onPress={deeds.changeContext}
        testID="audio-context-change"
      />
    ),
    turn.canRerun && (
      <Chip
        key="rerun"
        icon="refresh"
        title={t(turn.isUnlocked ? 'audio.run_again' : 'audio_reply.try_again')}
        onPress={() => deeds.rerun(entry)}
        testID={`history-rerun-${id}`}
      />
    ),
    turn.canLiftLimit && (
      <Chip
        key="limit"
        icon="user"
        title={t('audio_reply.plan_trip_sign_in')}
        onPress={deeds.signInForLimit}
        testID={`plan-limit-signin-${id}`}
      />
    ),
  ].filter(Boolean);
  // Of download, reply and plan, the first that exists is drawn and hides the others. The chips
  // live inside the reply's bubble, so a turn with a download or a bare plan shows none. The note
  // for guests stands apart from this choice and can follow any of the three.
  return (
    <View style={styles.turn} testID={`history-row-${id}`}>
      <Text size="caption" color="textSecondary" style={styles.time}>
        {timeOf(entry.timestamp, locale)}
      </Text>
      <View
        style={[styles.request, { backgroundColor: colors.buttonPrimary }]}
        testID={`history-user-bubble-${id}`}
      >
        <Text color="buttonText">{entry.text}</Text>
        <VerdictEmoji
          verdict={verdict}
          animate={isNew}
          accessibilityLabel={t(VERDICT_LABELS[verdict])}
          testID={`history-status-badge-${id}`}
        />
      </View>
      {download ? (
        <VoiceDownloadBubble
          row={download}
          view={downloadView}
          onAction={(action) => deeds.download(entry, action)}
        />
      ) : reply ? (
        <ReplyBubble
          id={id}
          reply={reply}
          answer={answer}
          isFailure={turn.isFailure}
          onOpen={link ? open : undefined}
        >
          {chips.length > 0 && <View style={styles.chips}>{chips}</View>}
        </ReplyBubble>
      ) : (
        plan && (
          <VoicePlanNuviCard request={plan.label} isLong={plan.isLong} startedAt={plan.startedAt} />
        )
      )}
      {turn.isForGuests && (
        <View style={styles.guest}>
          <Text size="small" color="textSecondary">
            {t('audio.planned_trip_guest_note')}
          </Text>
          <Button
            kind="secondary"
            title={t('audio.planned_trip_sign_in')}
            onPress={deeds.signInForPlan}
            testID={`planned-trip-signin-${id}`}
          />
        </View>
      )}
    </View>
  );
});

/**
 * The tight corner is set by end rather than by right, so it moves to the other side together with
 * the bubble in languages written from right to left.
 */
const styles = StyleSheet.create({
  turn: { gap: space.s },
  time: { alignSelf: 'flex-end' },
  request: {
    maxWidth: '85%',
    alignSelf: 'flex-end',
    paddingTop: space.m,
    paddingBottom: space.l,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    borderEndEndRadius: radius.s / 2,
  },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  guest: { gap: space.s },
});
