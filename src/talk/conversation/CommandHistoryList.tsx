import {
  type ComponentProps,
  Fragment,
  type ReactNode,
  useEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';

import { assistantName } from '@/assistant/assistantModels';
import { showAssistants } from '@/assistant/sheet/openAssistants';
import { useLocale } from '@/core/texts/useTexts';
import { useNow } from '@/core/ui/useNow';
import { clipboard } from '@/platform/sharing/clipboard';
import { clock } from '@/platform/clock/clock';
import type { CommandMatch } from '@/records/voiceCommand';
import { openNotifications } from '@/saving/center/openNotifications';
import { shareOrCopy } from '@/sharing/shareOrCopy';
import { localToday } from '@/trips/facts/tripDates';

import {
  getVoiceDownloads,
  isLiveVerdict,
  loadVoiceDownloads,
  runVoiceDownloadAction,
  subscribeToVoiceDownloads,
} from '../downloads/voiceDownloads';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import type { VoicePlanLinks } from '../plans/voicePlans';
import { downloadReplyTexts } from '../replies/downloadReplyTexts';
import { HistoryRow } from './HistoryRow';
import type { TurnDeeds } from './TurnChips';
import type { VoiceDownloadAction } from './VoiceDownloadBubble';
import { WritingAnswer } from './WritingAnswer';

type CommandHistoryProps = {
  /** The newest first. */
  history: readonly CommandHistoryEntry[];
  /** Something else that was told at this time, and stands where it belongs among the turns. */
  notice?: { at: number; view: ReactNode };
  /** The newest turn, while its answer is still being written. */
  writing?: ComponentProps<typeof WritingAnswer>;
  plannedTrips: VoicePlanLinks;
  isSignedIn: boolean;
  /** A guest's counts. */
  hasAccount: boolean;
  /** The turn whose place can be changed. */
  contextChangeItemId: string | null;
  onContextChange: () => void;
  onRerun: (entry: CommandHistoryEntry) => void;
  onRunCommand: (match: CommandMatch, text: string) => void;
  onPlayAgain: (entry: CommandHistoryEntry) => void;
  onOpenPlannedTrip: (plan: VoicePlannedTrip) => void;
  onSignInForPlannedTrip: () => void;
  onSignInForPlanLimit: () => void;
};

const COPIED_FEEDBACK_MS = 2000;

const minuteOf = (entry?: CommandHistoryEntry) => entry && Math.floor(entry.timestamp / 60_000);

/** Which answer was copied a moment ago. */
function useCopied() {
  const [copied, setCopied] = useState<string | null>(null);
  const forget = useRef<() => void>(undefined);
  useEffect(() => () => forget.current?.(), []);
  async function copy({ id, answer }: CommandHistoryEntry): Promise<void> {
    try {
      if (!answer || !(await clipboard.write(answer))) return;
    } catch (error) {
      return console.error('Failed to copy answer:', error);
    }
    forget.current?.();
    setCopied(id);
    forget.current = clock.after(COPIED_FEEDBACK_MS, () => setCopied(null));
  }
  return { copied, copy };
}

const share = ({ answer, text }: CommandHistoryEntry) => void (answer && shareOrCopy(answer, text));

/** The conversation, the oldest turn first. */
export function CommandHistoryList(props: CommandHistoryProps) {
  const { history, notice, writing, plannedTrips, contextChangeItemId } = props;
  const downloads = useSyncExternalStore(subscribeToVoiceDownloads, getVoiceDownloads);
  const { copied, copy } = useCopied();
  const today = useNow(localToday);
  useEffect(() => void loadVoiceDownloads().catch(() => undefined), []);

  function download(entry: CommandHistoryEntry, action: VoiceDownloadAction): void {
    if (action === 'downloads') return openNotifications();
    if (action === 'manage') return showAssistants();
    if (action === 'get_dessa' || action === 'get_nuvi') {
      const model = action === 'get_dessa' ? 'dessa' : 'nuvi';
      const text = downloadReplyTexts.t('audio_reply.download_get_model_command', {
        name: assistantName(model),
      });
      const match = { command: 'DownloadAssistant', args: { model }, confidence: 1 } as const;
      return props.onRunCommand({ ...match, originalText: text }, text);
    }
    const row = downloads.rows[entry.id];
    if (action === 'try_again' && row && !isLiveVerdict(row.reply.verdict))
      return props.onRerun(entry);
    void runVoiceDownloadAction(entry.id, action);
  }

  // A hundred turns are drawn only when they change themselves: what they can do stays the same.
  const now = { ...props, copy, download };
  const latest = useRef(now);
  useEffect(() => void (latest.current = now));
  const [deeds] = useState<TurnDeeds>(() => ({
    copy: (entry) => void latest.current.copy(entry),
    share,
    playAgain: (entry) => latest.current.onPlayAgain(entry),
    rerun: (entry) => latest.current.onRerun(entry),
    changeContext: () => latest.current.onContextChange(),
    openPlan: (plan) => latest.current.onOpenPlannedTrip(plan),
    signInForPlan: () => latest.current.onSignInForPlannedTrip(),
    signInForLimit: () => latest.current.onSignInForPlanLimit(),
    download: (entry, action) => latest.current.download(entry, action),
  }));

  const oldestFirst = [...history].reverse();
  // A second press on an older turn would plan the same trip twice. A request that was only told to
  // wait, and can't be tried again itself, leaves that to the one before it.
  const newest = new Map(
    oldestFirst
      .filter(({ success, errorKind, needsLogin }) => success || errorKind || needsLogin)
      .map(({ text, id }) => [text, id]),
  );
  if (writing) newest.set(writing.request, '');
  const turns = oldestFirst.map((entry, i, all) => {
    const row = downloads.rows[entry.id];
    return (
      <HistoryRow
        key={entry.id}
        entry={entry}
        showsTime={minuteOf(entry) !== minuteOf(all[i - 1])}
        today={today}
        plan={plannedTrips[entry.id]}
        download={row?.reply.verdict === 'opened' ? undefined : row}
        downloadView={downloads.views[entry.id]}
        isSignedIn={props.isSignedIn}
        hasAccount={props.hasAccount}
        isRepeated={newest.get(entry.text) !== entry.id}
        isCopied={copied === entry.id}
        canChangeContext={contextChangeItemId === entry.id}
        deeds={deeds}
      />
    );
  });
  if (notice) {
    const before = history.filter(({ timestamp }) => timestamp <= notice.at).length;
    turns.splice(before, 0, <Fragment key="notice">{notice.view}</Fragment>);
  }
  return (
    // What the assistant says is put into words outside of the views, which would keep the former language.
    <Fragment key={useLocale()}>
      {turns}
      {writing && <WritingAnswer {...writing} />}
    </Fragment>
  );
}
