import { StyleSheet, View } from 'react-native';

import { assistantSheetTexts } from '@/assistant/sheet/assistantSheetTexts';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import type { IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';

import type { CommandHistoryEntry } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { replyTexts } from '../replies/replyTexts';
import { historyTexts } from './historyTexts';
import type { ShownTurn } from './shownTurn';
import type { VoiceDownloadAction } from './VoiceDownloadBubble';

/** What can be done with a turn. The functions stay the same while the list is shown. */
export interface TurnDeeds {
  copy: (entry: CommandHistoryEntry) => void;
  share: (entry: CommandHistoryEntry) => void;
  playAgain: (entry: CommandHistoryEntry) => void;
  rerun: (entry: CommandHistoryEntry) => void;
  changeContext: () => void;
  openPlan: (plan: VoicePlannedTrip) => void;
  signInForPlan: () => void;
  signInForLimit: () => void;
  download: (entry: CommandHistoryEntry, action: VoiceDownloadAction) => void;
}

interface Deed {
  icon: IconName;
  title: string;
  label?: string;
  press: () => void;
  testID: string;
}

type Props = {
  entry: CommandHistoryEntry;
  turn: ShownTurn;
  isCopied: boolean;
  canChangeContext: boolean;
  deeds: TurnDeeds;
};

/** What can be done with a turn, if anything. */
export function TurnChips({ entry, turn, isCopied, canChangeContext, deeds }: Props) {
  const t = useTexts(assistantSheetTexts, commonTexts, historyTexts, replyTexts);
  const { id, answer } = entry;
  const ofAnswer: Deed[] = [
    {
      icon: isCopied ? 'check' : 'copy',
      title: t(isCopied ? 'common.copied' : 'audio.copy'),
      label: t(isCopied ? 'common.copied' : 'audio.copy_answer'),
      press: () => deeds.copy(entry),
      testID: `copy-answer-button-${id}`,
    },
    {
      icon: 'share',
      title: t('common.share'),
      label: t('audio.share_answer'),
      press: () => deeds.share(entry),
      testID: `share-answer-button-${id}`,
    },
    {
      icon: 'speaker',
      title: t('audio_reply.play_again'),
      press: () => deeds.playAgain(entry),
      testID: `history-play-again-${id}`,
    },
  ];
  const offered: (Deed | false)[] = [
    ...(answer ? ofAnswer : []),
    canChangeContext && {
      icon: 'wand',
      title: t('audio.context_change'),
      press: deeds.changeContext,
      testID: 'audio-context-change',
    },
    turn.canRerun && {
      icon: 'refresh',
      title: t(turn.isUnlocked ? 'audio.run_again' : 'audio_reply.try_again'),
      press: () => deeds.rerun(entry),
      testID: `history-rerun-${id}`,
    },
    !!entry.needsAssistant && {
      icon: 'sparkles',
      title: t('assistant.title_get'),
      press: showAssistants,
      testID: `history-assistant-${id}`,
    },
    turn.canLiftLimit && {
      icon: 'user',
      title: t('audio_reply.plan_trip_sign_in'),
      press: deeds.signInForLimit,
      testID: `plan-limit-signin-${id}`,
    },
  ];
  const shown = offered.filter((deed) => deed !== false);
  if (!shown.length) return null;
  return (
    <View style={styles.chips}>
      {shown.map(({ press, ...deed }) => (
        <Chip key={deed.testID} small onPress={press} {...deed} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
