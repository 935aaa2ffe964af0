import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { SafetyAlert } from '@/records/tripReports';

const FIRST_WAIT_MS = 10_000;
const LONGEST_WAIT_MS = 60_000;

interface SafetyState {
  /** The newest one that the backend has told of, whatever has become of it. */
  report: SafetyAlert | null;
  /** A question is on its way. */
  isAsking: boolean;
  /** "limit": the account gets no more reports; `message` is what the backend says of it. */
  problem: { kind: 'failed' | 'limit'; message?: string | null } | null;
}

const existing = (report: SafetyAlert | null): SafetyAlert | null =>
  report?.status === 'not_available' ? null : report;

/** The safety report of one of the traveller's own trips, for as long as its card is shown. */
export function safetyReports(userId: number, tripId: number, known: SafetyAlert | null) {
  const store = createStateStore<SafetyState>({
    report: existing(known),
    isAsking: false,
    problem: null,
  });
  const path = apiPath`/users/${userId}/user_trip_preferences/${tripId}/`;
  const questions = latest();
  let cancel = () => {};

  const status = () => apiFetchJSON<SafetyAlert | null>(`${path}safety_alert_status`);

  function take(answer: SafetyAlert | null): void {
    const report = existing(answer);
    const problem = report?.status === 'failed' ? ({ kind: 'failed' } as const) : null;
    store.setState({ report, isAsking: false, problem });
    if (report?.status === 'pending') askAgain(FIRST_WAIT_MS);
  }

  /** As long as the backend works on it, and less and less often. */
  function askAgain(wait: number): void {
    const isCurrent = questions.begin();
    cancel = clock.after(wait, async () => {
      const answer = await status().catch(() => null);
      if (!isCurrent()) return;
      if (answer && answer.status !== 'pending') take(answer);
      else askAgain(Math.min(2 * wait, LONGEST_WAIT_MS));
    });
  }

  async function load(): Promise<void> {
    const isCurrent = questions.begin();
    store.setState({ isAsking: true });
    const answer = await status().catch(() => null);
    // What the trip came with may be older, but stays for want of an answer.
    if (isCurrent()) take(answer ?? store.getState().report);
  }

  return {
    store,

    /** Answers what ends it. */
    start(): () => void {
      void load();
      return () => {
        cancel();
        questions.cancel();
      };
    },

    async generate(): Promise<void> {
      cancel();
      const isCurrent = questions.begin();
      const force = !!store.getState().report;
      store.setState({ isAsking: true, problem: null });
      try {
        const answer = await apiFetchJSON<SafetyAlert | null>(`${path}generate_safety_alert`, {
          ...repeatable('POST', { force }),
        });
        if (isCurrent()) take(answer);
      } catch (error) {
        if (!isCurrent()) return;
        const { status: code, data, message } = failureOf(error);
        const problem = data.upgrade_required
          ? ({ kind: 'limit', message } as const)
          : code === 429
            ? null
            : ({ kind: 'failed' } as const);
        store.setState({ isAsking: false, problem });
      }
    },
  };
}
