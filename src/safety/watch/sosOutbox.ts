import { sayWhatBecame } from './sosNotices';
import { tell } from './watchNews';
import { watchOutbox } from './watchOutbox';

/** Calls for help have a box and a sender of their own, so that nothing else ever holds them up. */
export const sosOutbox = watchOutbox({
  name: 'WatchOverMeSos',
  kind: 'sos',
  lane: ({ client_key }) => client_key,
  onEnd(event, state, watchers) {
    tell(event, state, watchers);
    sayWhatBecame(event, state, watchers);
  },
});
