import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import { localWifi } from '@/platform/network/localWifi';
import type { JoinPayload } from '../protocol/joinPayload';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';

const LOOK_AGAIN_EVERY = 10_000;
/** Usually only the guide's app is away for a moment, not the hotspot. */
const JOIN_AGAIN_AFTER = 20_000;

/** As the guide's code names it, if it does. */
type Named = Pick<JoinPayload, 'ssid' | 'password'>;

/** Brings a traveller's phone into the guide's Wi-Fi and keeps it there. */
export function guidesWifi(group: OpenGroup, named: Named) {
  const joins = latest();
  let { ssid, password } = named;
  let isInside = false;
  let hasJoined = false;
  let stopWaiting = () => {};

  async function join(): Promise<void> {
    if (!ssid) return;
    stopWaiting();
    hasJoined = false;
    const isCurrent = joins.begin();
    group.show({ hotspotJoin: 'joining', hotspotSsid: ssid });
    const answer = await localWifi.join(ssid, password).catch(() => 'failed' as const);
    if (!isCurrent()) return;
    hasJoined = answer === 'joined';
    if (isInside) localWifi.prefer(false);
    group.show({ hotspotJoin: isInside && !hasJoined ? null : answer });
  }

  const look = () => void (isInside || localWifi.prefer(true));
  const stopLooking = clock.every(LOOK_AGAIN_EVERY, look);
  function leave(): void {
    joins.cancel();
    stopLooking();
    stopWaiting();
    localWifi.release().catch(() => undefined);
  }
  group.onEnd(leave);
  look();
  void join();

  return {
    /** The guide's phone answers, or no longer. */
    follow(answers: boolean): void {
      if (answers === isInside) return;
      isInside = answers;
      stopWaiting();
      // Whatever else the app does may go over mobile data again.
      localWifi.prefer(!answers);
      if (answers && groupState.state.hotspotJoin !== 'joining' && !hasJoined)
        group.show({ hotspotJoin: null });
      if (!answers && hasJoined) stopWaiting = clock.after(JOIN_AGAIN_AFTER, () => void join());
    },
    /** The code was scanned again: by now it may name another hotspot, or the right password. */
    moveTo(next: Named): void {
      const isSame = next.ssid === ssid && next.password === password;
      if (!next.ssid || (isSame && groupState.state.hotspotJoin !== 'failed')) return;
      ({ ssid, password } = next);
      localWifi.release().catch(() => undefined);
      look();
      void join();
    },
    /** The guide's phone won't answer any more. */
    leave,
  };
}
