import { appState } from '@/platform/app/appState';
import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';

import { withTimeout } from '../client/networkErrors';
import { session } from '../session/session';
import type { ValueKey } from '../tools/owners';
import { storedTexts } from '../tools/stored';
import type { SendOptions } from './outbox.types';
import type { Sender } from './sender';

/** How long somebody who wants to sign out waits before hearing what isn't sent. */
const ASKED_MS = 5000;
/** No token that is any good runs out so soon. */
const TOKEN_MS = 60_000;

/**
 * At start: a room's outboxes are sent when a user is shown, when the network returns and when the
 * app comes to the front. Their code loads only when something waits under one of the keys. What
 * `stays` waits for its account also after a sign-out, which doesn't wait for what is `large`.
 */
export function sendWhenPossible(
  keys: ValueKey[],
  load: () => Promise<Sender>,
  { stays = false, large = false } = {},
): void {
  const waiting = async (): Promise<Sender | null> =>
    (await storedTexts.get(keys)).some((list) => list !== null) ? load() : null;

  const flush = (options?: SendOptions): void =>
    void waiting()
      .then((sender) => sender?.flush(options))
      .catch((error) => console.warn(`[outbox] ${keys[0]} could not be sent:`, error));

  let renewedAt = -Infinity;
  session.onChanged(({ token, user }, before) => {
    if (!token || token === before.token) return;
    // The former one of the same user may have run out over an outage. But a backend that refuses one
    // after the other would be asked without end.
    const isRenewal = user?.id === before.user?.id;
    flush({ force: !isRenewal || clock.now() - renewedAt > TOKEN_MS });
    if (isRenewal) renewedAt = clock.now();
  });
  network.onChange(({ online }, before) => {
    if (online && !before.online) flush({ force: true });
  });
  appState.onChange((active) => {
    if (active) flush();
  });

  session.onEntering(async ({ id }, guestBefore) => {
    if (guestBefore !== undefined) await (await waiting())?.handOver(guestBefore, id);
  });
  if (large) return;
  session.onEnding({
    async unsent(present, sends) {
      const sender = await waiting();
      if (!sender) return [];
      if (sends && network.state().online)
        await withTimeout(sender.flush({ force: true }), ASKED_MS).catch(() => undefined);
      return sender.unsent(present.id);
    },
    send: async () => network.state().online && (await waiting())?.flush({ last: true }),
    async clear({ reason, user: leaving }) {
      if (reason === 'signedOut' && leaving && !stays)
        await (await waiting())?.discard(({ userId }) => userId === leaving.id);
    },
  });
}
