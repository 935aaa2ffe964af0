import { clock } from '@/platform/clock/clock';

import { type ConnectionState, GroupTranslationClient } from '../protocol/groupClient';
import type { JoinPayload } from '../protocol/joinPayload';
import { loadRecentGroups, saveRecentGroup } from './groupRecords';
import { groupState } from './groupState';
import { guidesWifi } from './guidesWifi';
import type { Inbox } from './inbox';
import type { Member } from './member.types';
import type { OpenGroup } from './openGroup';
import { createOutbox } from './outbox';

/** From here no connection comes back by itself. */
const FINAL: ReadonlySet<ConnectionState> = new Set(['ended', 'error']);

/** A guide who has only walked ahead, or whose phone was started anew, is back by then. */
const OUT_OF_REACH_MS = 60_000;

/** Nobody tells those who are out of reach that their guide has ended the group. */
function watchReach(group: OpenGroup) {
  let stop: (() => void) | null = null;
  const cancel = () => {
    stop?.();
    stop = null;
  };
  group.onEnd(cancel);
  return (state: ConnectionState): void => {
    if (state === 'connected' || FINAL.has(state)) {
      cancel();
      group.show({ isOutOfReach: false });
    } else stop ??= clock.after(OUT_OF_REACH_MS, () => group.show({ isOutOfReach: true }));
  };
}

export interface Traveller extends Member {
  /** Goes on at another address of the guide's phone. False when it can't any more. */
  moveTo(payload: JoinPayload): boolean;
}

/** Joins a group and stays in it, whatever happens to the network or the guide's app. */
export function travel(
  group: OpenGroup,
  inbox: Inbox,
  payload: JoinPayload,
  nickname?: string,
): Traveller {
  let code = payload;
  /** Every time that the guide's app was started, and the names that it gave this phone. */
  let run = 0;
  let runName: string | undefined;
  const ownIds = new Set<string>();
  let heardUpTo = 0;
  let missedUpTo = 0;

  const wifi = guidesWifi(group, payload);
  const followReach = watchReach(group);
  const outbox = createOutbox(group, {
    say: (text, language) => client.say(text, language),
    reconnect() {
      client.disconnect();
      client.connect();
    },
  });
  const client = new GroupTranslationClient(
    payload,
    {
      onStateChange(state) {
        // Who leaves the group looks for nobody.
        if (!group.isOpen()) return;
        wifi.follow(state === 'connected');
        followReach(state);
        if (state !== 'connected') outbox.close();
        if (FINAL.has(state)) {
          wifi.leave();
          outbox.giveUp();
        }
        if (state !== 'idle') group.show({ connectionState: state });
      },
      onWelcome(welcome) {
        const { hostLanguage, name, lastSequence, participantCount, clientId } = welcome;
        if (!run || welcome.run !== runName || lastSequence < heardUpTo) {
          run++;
          runName = welcome.run;
          heardUpTo = 0;
        }
        ownIds.add(`${run}-${clientId}`);
        missedUpTo = lastSequence;
        const { session } = groupState.state;
        group.show({
          participantCount,
          myClientId: clientId,
          session: session && { ...session, hostLanguage, name },
        });
        void saveRecentGroup({ ...code, hostLanguage, name }, client.phone);
        if (heardUpTo >= missedUpTo) outbox.open();
      },
      onMessage(frame) {
        const { sequence, senderId, body } = frame;
        heardUpTo = sequence;
        const isMine = ownIds.has(`${run}-${senderId}`);
        inbox.receive(frame, {
          run,
          isMine,
          isMissed: sequence <= missedUpTo,
          settled: isMine ? outbox.settle(body) : undefined,
        });
        if (sequence === missedUpTo) outbox.open();
      },
      onParticipantCount: (participantCount) => group.show({ participantCount }),
      onRejected: (error) => group.show({ error }),
    },
    { nickname },
  );
  void loadRecentGroups().then((groups) => {
    // The guide's phone may have had another address then, but the code names the group.
    const before = groups.find((one) => one.payload.secret === payload.secret);
    if (before?.phone) client.phone = before.phone;
    if (group.isOpen()) client.connect();
  });
  group.onEnd(() => client.disconnect());

  return {
    send(text, language, id) {
      if (FINAL.has(client.getState())) {
        group.show({ error: 'send_failed' });
        return false;
      }
      outbox.add(text, language, id);
      return true;
    },
    setName: (name) => client.setName(name ?? undefined),
    moveTo(next) {
      if (FINAL.has(client.getState())) return false;
      code = { ...code, ...next };
      client.moveTo(code);
      wifi.moveTo(next);
      return true;
    },
  };
}
