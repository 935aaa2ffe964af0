/*
 * Runs `shownTurn` over a table of situations. Each case starts from the same successful request
 * and the same running plan, and states only what differs and which fields of the result matter.
 */
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import type { VoicePlannedTrip } from '../plans/voicePlan.types';
import { shownTurn } from './shownTurn';

/**
 * The reply given at the start. As long as a plan exists the turn is told from the plan, so this
 * text appears in none of the expected results.
 */
const entry: CommandHistoryEntry = {
  id: '1',
  timestamp: 1,
  text: 'Plan 3 days in Rome',
  command: 'PlanTrip',
  success: true,
  matchResult: { command: 'PlanTrip', args: { region: 'Rome', no_of_days: 3 } },
  reply: { text: 'Started planning 3 days in Rome.' },
};
/**
 * Still being planned and without an `href`, which is why the unchanged plan yields a null reply.
 */
const plan: VoicePlannedTrip = {
  historyId: '1',
  phase: 'planning',
  query: 'Plan 3 days in Rome',
  label: '3 days in Rome',
  isLong: false,
  startedAt: 1,
  owned: false,
};

// Columns are the title, changes to the entry, changes to the plan, whether one is signed in, and
// the expected fields. "Roman days" doesn't contain the region "Rome", so request and name are
// both told. "3 Days in Rome " does, whatever its capitals, so the name stands alone and keeps its
// trailing blank before the full stop.
it.each<[string, Partial<CommandHistoryEntry>, Partial<VoicePlannedTrip> | null, boolean, object]>([
  ['a trip on its way', {}, {}, false, { verdict: 'done', reply: null }],
  [
    'a trip that a guest can open',
    {},
    { phase: 'planned', href: '/trip/7', name: 'Roman days' },
    false,
    {
      verdict: 'completed',
      isForGuests: true,
      reply: {
        text: 'Planned 3 days in Rome — Roman days.',
        link: { label: 'Roman days', href: '/trip/7' },
      },
    },
  ],
  [
    'a trip named like the request',
    {},
    { phase: 'planned', href: '/trip/7', name: '3 Days in Rome ' },
    true,
    { isForGuests: false, reply: { text: 'Planned 3 Days in Rome .' } },
  ],
  [
    'a trip whose name says more than was understood',
    {},
    { phase: 'planned', href: '/trip/7', name: '3 days in Rome and Florence' },
    true,
    { reply: { text: 'Planned 3 days in Rome and Florence.' } },
  ],
  [
    'a limit that signing in lifts',
    {},
    { phase: 'failed', error: 'Enough for today.', signInToLift: true },
    false,
    {
      verdict: 'failed',
      canLiftLimit: true,
      canRerun: false,
      reply: { text: 'Enough for today.' },
    },
  ],
  [
    'a limit that signing in has lifted',
    {},
    { phase: 'failed', error: 'Sign in to plan more.', signInToLift: true },
    true,
    {
      isUnlocked: true,
      isFailure: false,
      canLiftLimit: false,
      canRerun: true,
      reply: { text: 'You’re signed in now — run it again' },
    },
  ],
  [
    'a lost network',
    { success: false, errorKind: 'network', reply: { text: 'No network.' } },
    null,
    true,
    { verdict: 'failed', isFailure: true, canRerun: true },
  ],
  [
    'a request that now has its account',
    { success: false, needsLogin: true, reply: { text: 'Sign in to plan trips.' } },
    null,
    true,
    { isUnlocked: true, isFailure: false, canRerun: true },
  ],
  [
    'an old entry without a reply',
    { command: 'AnswerQuestion', answer: 'In May.', reply: undefined },
    null,
    true,
    { verdict: 'completed', reply: { text: 'In May.' } },
  ],
  [
    'an answer about somebody’s trip, after they have left',
    { command: 'WhereAreWeGoing', matchResult: undefined, reply: undefined },
    null,
    false,
    { reply: null },
  ],
])('%s', (_, turn, its, isSignedIn, shown) => {
  // An empty object still gives a plan, the unchanged one. Only null leaves it out, and then the
  // entry's own reply or answer is shown.
  const row = its ? { ...plan, ...its } : undefined;
  // The last two arguments keep their defaults: being signed in counts as having an account, and
  // the request as not repeated. Fields that a case doesn't name are not compared.
  expect(shownTurn({ ...entry, ...turn }, row, isSignedIn)).toMatchObject(shown);
});
