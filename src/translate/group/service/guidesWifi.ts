import { clock } from '@/platform/clock/clock';
import { localWifi } from '@/platform/network/localWifi';
import type { JoinPayload } from '../protocol/joinPayload';
import { groupState } from './groupState';
import type { OpenGroup } from './openGroup';

const LOOK_AGAIN_EVERY = 10_000;
/** Usually only the guide's app is away for a moment, not the hotspot. */
const JOIN_AGAIN_AFTER = 20_000;

/** Brings a traveller's phone into the guide's Wi-Fi and keeps it there. */
export function guidesWifi(
  group: OpenGroup,
  { ssid, password }: Pick<JoinPayload, 'ssid' | 'password'>,
) {
  let isInside = false;
  let hasJoined = false;
  let stopWaiting = () => {};

  async function join(): Promise<void> {
    const { hotspotJoin, hotspotSsid } = groupState.state;
    if (!ssid || (hotspotJoin === 'joining' && hotspotSsid === ssid)) return;
    const name = ssid;
    group.show({ hotspotJoin: 'joining', hotspotSsid: name });
    const answer = await localWifi.join(name, password).catch(() => 'failed' as const);
    if (name !== ssid) return;
    hasJoined = answer === 'joined';
    if (isInside) localWifi.prefer(false);
    group.show({ hotspotJoin: isInside && !hasJoined ? null : answer });
  }

  const look = () => void (isInside || localWifi.prefer(true));
  const stopLooking = clock.every(LOOK_AGAIN_EVERY, look);
  group.onEnd(() => {
    stopLooking();
    stopWaiting();
    localWifi.release().catch(() => undefined);
  });
  look();
  void join();

  return {
    /** The guide's code names another Wi-Fi, or the first. */
    moveTo(next: Pick<JoinPayload, 'ssid' | 'password'>): void {
      if (!next.ssid || next.ssid === ssid) return;
      ({ ssid, password } = next);
      localWifi.release().catch(() => undefined);
      look();
      void join();
    },
    /** The guide's phone answers, or no longer. */
    follow(answers: boolean): void {
      if (answers === isInside) return;
      isInside = answers;
      stopWaiting();
      // Whatever else the app does may go over mobile data again.
      localWifi.prefer(!answers);
      const { hotspotJoin } = groupState.state;
      if (answers && hotspotJoin !== 'joining' && !hasJoined) group.show({ hotspotJoin: null });
      if (!answers && hasJoined) stopWaiting = clock.after(JOIN_AGAIN_AFTER, () => void join());
    },
  };
}
