import { NativeModule, requireNativeModule } from 'expo';

import { appState } from '../app/appState';
import type { ProviderAnswer } from './signIn.types';

type Answer = {
  type: string;
  errorCode: number;
  errorStr: string | null;
  data: { code?: string | null; state?: string | null };
};

declare class WeChat extends NativeModule<{
  ResponseData: (result: { id: string; success: boolean | null }) => void;
  ResponseFromNotification: (answer: Answer) => void;
}> {
  registerApp(request: { id: string; appid: string; universalLink: string }): void;
  isWechatInstalled(request: { id: string }): void;
  sendAuthRequest(request: { id: string; scope: string; state: string }): void;
}

// Only the native part of the library is used. Its own calls take every phone for one with WeChat,
// and wait for ever when the traveller comes back from WeChat without an answer.
const native = requireNativeModule<WeChat>('ExpoNativeWechat');

/** An answer may still come so long after the traveller, in milliseconds. */
const ANSWER_AFTER_RETURN = 2000;

let calls = 0;

/** What a call comes to is told by an event with the call's number. */
const call = (send: (id: string) => void): Promise<boolean> =>
  new Promise((done) => {
    const number = String(++calls);
    const watch = native.addListener('ResponseData', ({ id, success }) => {
      if (id !== number) return;
      watch.remove();
      done(!!success);
    });
    send(number);
  });

let registered: Promise<boolean> | null = null;

export async function isWeChatInstalled(appid: string, universalLink: string): Promise<boolean> {
  await (registered ??= call((id) => native.registerApp({ id, appid, universalLink })));
  return call((id) => native.isWechatInstalled({ id }));
}

function read({ errorCode, errorStr, data }: Answer): ProviderAnswer {
  if (errorCode === -2) return { stopped: 'cancelled' };
  if (errorCode === -4) return { stopped: 'denied' };
  if (errorCode) throw new Error(errorStr ?? '');
  return { proof: data.code || null, state: data.state ?? undefined };
}

/** Sends the traveller to WeChat, and answers when they are back. */
export async function askWeChat(state: string): Promise<ProviderAnswer> {
  let stop = () => {};
  const answer = new Promise<Answer | null>((done) => {
    let giveUp: ReturnType<typeof setTimeout> | undefined;
    const watch = native.addListener(
      'ResponseFromNotification',
      (told) => told.type === 'SendAuthResp' && done(told),
    );
    const forget = appState.onChange((active) => {
      clearTimeout(giveUp);
      if (active) giveUp = setTimeout(() => done(null), ANSWER_AFTER_RETURN);
    });
    stop = () => {
      clearTimeout(giveUp);
      watch.remove();
      forget();
    };
  });
  try {
    const opened = await call((id) =>
      native.sendAuthRequest({ id, scope: 'snsapi_userinfo', state }),
    );
    if (!opened) throw new Error('');
    const told = await answer;
    return told ? read(told) : { stopped: 'cancelled' };
  } finally {
    stop();
  }
}
