import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import type { IconName } from '@/core/ui/Icon';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { type CommandId, cardsOf, signInReasonOf } from './commandCards';
import { commandCardTexts } from './commandCardTexts';
import { welcomeTexts } from './welcomeTexts';

/** Requests to try, under one heading. */
export interface ExampleGroup {
  key: string;
  title: string;
  /** They need an account. A press on them leads to one. */
  locked: boolean;
  /** In the traveller's language, as they would be said. */
  requests: { text: string; icon: IconName }[];
}

/** One of each kind, the most telling first. */
const EXAMPLES: readonly CommandId[] = [
  'plan_trip',
  'where_are_we_going',
  'audio_guide',
  'ask_question',
  'show_trip',
  'modify_trip',
  'go_to_destination',
  'search_hotels',
];

/** These need no network. */
const OFFLINE_EXAMPLES: readonly CommandId[] = [
  'where_are_we_going',
  'show_trip',
  'show_downloads',
];

/** Requests that this traveller can press instead of saying them. */
export function useExampleGroups(): ExampleGroup[] {
  const t = useTexts(commandCardTexts, welcomeTexts);
  const { user, hasAccount } = useAuth();
  const { online } = useNetworkState();
  const cards = cardsOf(online ? EXAMPLES : OFFLINE_EXAMPLES);
  const free = cards.filter((card) => !signInReasonOf(card));
  const said = (some: typeof cards) =>
    some.map(({ id, icon }) => ({ text: t(`voiceCommands.example_${id}`), icon }));
  if (hasAccount) {
    // Without a trip there is none to show or to change.
    const requests = said(user?.current_trip_count === 0 ? free : cards);
    return [{ key: 'all', title: t('audio.try_saying'), locked: false, requests }];
  }
  const own = cards.filter((card) => signInReasonOf(card));
  const now = { key: 'free', title: t('audio.try_now'), locked: false, requests: said(free) };
  // Nobody can sign in without a network.
  if (!online) return [now];
  return [
    now,
    { key: 'account', title: t('audio.with_account'), locked: true, requests: said(own) },
  ];
}
