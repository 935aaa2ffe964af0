import { connectionBanner } from './connectionBanner';

type Connection = Partial<Parameters<typeof connectionBanner>[0]>;

test.each<[Connection, string | null]>([
  [{ connectionState: 'connected' }, null],
  [{ connectionState: 'connecting' }, 'Connecting…'],
  [{ connectionState: 'connecting', hotspotJoin: 'joining' }, 'Joining hotspot Bus 7…'],
  [{ connectionState: 'reconnecting', hotspotJoin: 'joining' }, 'Reconnecting…'],
  [{ connectionState: 'reconnecting', hotspotJoin: 'failed' }, 'Couldn’t join Bus 7'],
  [{ connectionState: 'reconnecting', isOutOfReach: true }, 'The group may have ended'],
  [{ connectionState: 'ended' }, 'The guide ended this group'],
  [{ connectionState: 'error', error: 'group_full' }, 'This group is full'],
  [{ connectionState: 'error', error: null }, 'The code is no longer valid'],
])('with %j a traveller reads: %s', (connection, text) => {
  const banner = connectionBanner({
    connectionState: 'idle',
    isOutOfReach: false,
    hotspotJoin: null,
    hotspotSsid: 'Bus 7',
    error: null,
    ...connection,
  });
  if (text) expect(banner?.text).toContain(text);
  else expect(banner).toBeNull();
});
