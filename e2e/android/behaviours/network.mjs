// The network, as it is just now. All that the app sends or loads goes through `open`.
import http from 'node:http';
import https from 'node:https';
import { PassThrough } from 'node:stream';

export function createNetwork({ emit, slowDuring, timers }) {
  const running = new Set();
  let mode = 'wifi';
  const isOnline = () => ['wifi', 'mobile'].includes(mode);

  function send(url, options, answered) {
    if (isOnline()) {
      const request = (url.startsWith('https') ? https : http).request(url, options, answered);
      slowDuring(request);
      return request;
    }
    // Without internet nothing ever answers.
    const unsent = new PassThrough({ autoDestroy: false }).resume();
    const fail = () => unsent.destroy(new Error('Unable to resolve host'));
    if (mode === 'offline') timers.setTimeout(fail, 5);
    return unsent;
  }
  const state = () => {
    const type = { offline: 'none', mobile: 'cellular' }[mode] ?? 'wifi';
    const details = type === 'none' ? {} : { isConnectionExpensive: type === 'cellular' };
    const isInternetReachable = isOnline();
    return { type, isConnected: type !== 'none', isInternetReachable, details };
  };
  /** A request as Node has it: `end` sends it, and `destroy` gives up. */
  function open(url, options, answered) {
    const request = send(url, options, answered);
    running.add(request);
    return request.on('close', () => running.delete(request));
  }
  return {
    isOnline,
    open,
    /** Sends a whole request at once, and gives its answer as Node does. */
    ask: (url, options, content) =>
      new Promise((done, fail) => open(url, options, done).on('error', fail).end(content)),
    steering: {
      /** As in the browser form: 'wifi', 'mobile', 'offline' or 'wifi without internet'. */
      network(next) {
        mode = next;
        const broken = new Error('Software caused connection abort');
        if (mode === 'offline') running.forEach((request) => request.destroy(broken));
        emit('netInfo.networkStatusDidChange', state());
      },
    },
    turbo: { RNCNetInfo: { getCurrentState: async () => state() } },
  };
}
