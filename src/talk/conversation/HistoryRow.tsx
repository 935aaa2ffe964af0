import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { LocaleCode } from '@/core/texts/locales';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAnnounced } from '@/core/ui/useAnnounced';
import { VoicePlanNuviCard } from '@/plan/nuvi/VoicePlanNuviCard';
import { clock } from '@/platform/clock/clock';
import { useVoiceReplyMute } from '@/speaking/useVoiceReplyMute';
import { localToday } from '@/trips/facts/tripDates';
import { dayAndTime, timeOfDay } from '@/trips/words/timeOfDay';

import type { VoiceDownloadView } from '../commands/command.types';
import type { VoiceDownloadRow } from '../downloads/voiceDownloads';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { replyTexts } from '../replies/replyTexts';
import { HelpButtons } from './HelpButtons';
import { historyTexts } from './historyTexts';
import { ReplyBubble, wordsOfReply } from './ReplyBubble';
import { RequestBubble } from './RequestBubble';
import { shownTurn } from './shownTurn';
import { TurnChips, type TurnDeeds } from './TurnChips';
import { VerdictEmoji } from './VerdictEmoji';
import { VoiceDownloadBubble } from './VoiceDownloadBubble';

type Props = {
  entry: CommandHistoryEntry;
  /** Not again for turns of the same minute. */
  showsTime: boolean;
  today: string;
  plan?: VoicePlannedTrip;
  download?: VoiceDownloadRow;
  downloadView?: VoiceDownloadView;
  isSignedIn: boolean;
  hasAccount: boolean;
  isRepeated: boolean;
  isCopied: boolean;
  canChangeContext: boolean;
  deeds: TurnDeeds;
};

/** A badge moves only when its turn has just ended. */
const NEW_ROW_MS = 5000;

const VERDICT_LABELS = {
  done: 'audio.command_executed',
  completed: 'audio.command_completed',
  failed: 'audio_reply.failed',
} as const;

/** With its day, unless that is today. */
const timeOf = (timestamp: number, locale: LocaleCode, today: string): string =>
  localToday(new Date(timestamp)) === today ? timeOfDay(timestamp) : dayAndTime(locale, timestamp);

/** One turn: what was said, whether it went well, and what came of it. */
export const HistoryRow = memo(function HistoryRow({
  entry,
  showsTime,
  today,
  plan,
  download,
  downloadView,
  isSignedIn,
  hasAccount,
  isRepeated,
  isCopied,
  canChangeContext,
  deeds,
}: Props) {
  const t = useTexts(historyTexts, replyTexts);
  const locale = useLocale();
  const [isLong, setLong] = useState(false);
  const [isNew] = useState(() => clock.now() - entry.timestamp < NEW_ROW_MS);
  const { id, answer } = entry;
  const turn = shownTurn(entry, plan, isSignedIn, hasAccount, isRepeated);
  const { reply, verdict } = turn;
  const link = reply?.link;
  const isCompact = !!reply && !download && !answer && !isLong;
  // Unless muted, answers speak for themselves.
  const { muted } = useVoiceReplyMute();
  useAnnounced(isNew && !!reply && (muted || !answer) && wordsOfReply(reply, answer));
  const open = () =>
    plan?.href ? deeds.openPlan(plan) : pushOnce({ pathname: link!.href, params: link!.params });
  return (
    <View style={styles.turn} testID={`history-row-${id}`}>
      {showsTime && (
        <Text size="caption" color="textSecondary" style={styles.time}>
          {timeOf(entry.timestamp, locale, today)}
        </Text>
      )}
      <RequestBubble text={entry.text} leanedOn={isCompact} testID={`history-user-bubble-${id}`}>
        <VerdictEmoji
          verdict={verdict}
          animate={isNew}
          accessibilityLabel={t(VERDICT_LABELS[verdict])}
          testID={`history-status-badge-${id}`}
        />
      </RequestBubble>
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
          compact={isCompact}
          onLong={setLong}
          onOpen={link ? open : undefined}
        >
          {reply.help && <HelpButtons {...reply.help} />}
          <TurnChips
            entry={entry}
            turn={turn}
            isCopied={isCopied}
            canChangeContext={canChangeContext}
            deeds={deeds}
          />
        </ReplyBubble>
      ) : (
        plan && (
          <VoicePlanNuviCard request={plan.label} isLong={plan.isLong} startedAt={plan.startedAt} />
        )
      )}
      {turn.isForGuests && (
        <View style={styles.guest}>
          <Text size="caption" weight="bold" color="textSecondary" style={styles.viewOnly}>
            {t('audio.planned_trip_view_only')}
          </Text>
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

const styles = StyleSheet.create({
  turn: { gap: space.s },
  time: { alignSelf: 'flex-end' },
  viewOnly: { alignSelf: 'flex-end' },
  guest: { gap: space.s },
});
