// The network, as it is just now. All that the app sends or loads goes through `open`.
import http from 'node:http';
import https from 'node:https';
import { PassThrough, Readable } from 'node:stream';

const LOGIN_PAGE = '<h1>Welcome to our hotel</h1>';

export function createNetwork({ emit, timers }) {
  const running = new Set();
  let mode = 'wifi';
  const isOnline = () => ['wifi', 'mobile'].includes(mode);

  function send(url, options, answered) {
    if (isOnline()) return (url.startsWith('https') ? https : http).request(url, options, answered);
    // Without internet nothing ever answers.
    const unsent = new PassThrough({ autoDestroy: false }).resume();
    const answer = {
      offline: () => unsent.destroy(new Error('Unable to resolve host')),
      'wifi with a login page'() {
        const page = { statusCode: 200, headers: { 'content-type': 'text/html' } };
        answered(Object.assign(Readable.from([LOGIN_PAGE]), page));
      },
    }[mode];
    if (answer) timers.setTimeout(answer, 5);
    return unsent;
  }
  const state = () => {
    const type = { offline: 'none', mobile: 'cellular' }[mode] ?? 'wifi';
    const details = type === 'none' ? {} : { isConnectionExpensive: type === 'cellular' };
    // Login pages let through what the phone asks.
    const isInternetReachable = type !== 'none' && mode !== 'wifi without internet';
    return { type, isConnected: type !== 'none', isInternetReachable, details };
  };
  return {
    isOnline,
    /** A request as Node has it: `end` sends it, and `destroy` gives up. */
    open(url, options, answered) {
      const request = send(url, options, answered);
      running.add(request);
      return request.on('close', () => running.delete(request));
    },
    steering: {
      /** As in the browser form: 'wifi', 'mobile', 'offline', 'wifi without internet' and so on. */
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
