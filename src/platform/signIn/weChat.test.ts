import { setActive } from '../app/appState.node';

type Listener = (event: object) => void;
const mockListeners = new Map<string, Set<Listener>>();
const mockPhone = { hasWeChat: true };

const tell = (name: string, event: object) =>
  setTimeout(() => mockListeners.get(name)?.forEach((listener) => listener(event)));

// The native part: it answers every call by an event.
jest.mock('expo', () => ({
  requireNativeModule: () => ({
    addListener(name: string, listener: Listener) {
      const listeners = mockListeners.get(name) ?? new Set();
      mockListeners.set(name, listeners.add(listener));
      return { remove: () => listeners.delete(listener) };
    },
    registerApp: ({ id }: { id: string }) => tell('ResponseData', { id, success: true }),
    isWechatInstalled: ({ id }: { id: string }) =>
      tell('ResponseData', { id, success: mockPhone.hasWeChat }),
    sendAuthRequest: ({ id }: { id: string }) =>
      tell('ResponseData', { id, success: mockPhone.hasWeChat }),
  }),
}));
const { askWeChat, isWeChatInstalled } =
  jest.requireActual<typeof import('./weChat')>('./weChat.ts');

const answer = (errorCode: number, data = {}) =>
  tell('ResponseFromNotification', { type: 'SendAuthResp', errorCode, errorStr: null, data });

test('a phone without WeChat has none, and does not wait for it', async () => {
  mockPhone.hasWeChat = false;
  expect(await isWeChatInstalled('wx1', '')).toBe(false);
  await expect(askWeChat('s')).rejects.toThrow();
  mockPhone.hasWeChat = true;
  expect(await isWeChatInstalled('wx1', '')).toBe(true);
});

test.each([
  [0, { code: 'c', state: 's' }, { proof: 'c', state: 's' }],
  [-2, {}, { stopped: 'cancelled' }],
  [-4, {}, { stopped: 'denied' }],
])('what WeChat answers with %i counts', async (errorCode, data, expected) => {
  const asked = askWeChat('s');
  answer(errorCode, data);
  expect(await asked).toEqual(expected);
});

test('who comes back without an answer has cancelled', async () => {
  const asked = askWeChat('s');
  setActive(false);
  setActive(true);
  expect(await asked).toEqual({ stopped: 'cancelled' });
  expect([...mockListeners.values()].every((listeners) => !listeners.size)).toBe(true);
});
