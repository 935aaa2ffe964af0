import { clock } from '@/platform/clock/clock';
import type { Connection, ConnectionEvents } from '@/platform/sockets/sockets.types';
import type { GroupMessage } from '../groupState.types';
import { DEFAULT_PORT } from '../protocol/limits';

interface PhoneOptions {
  assistant?: 'dessa' | 'nuvi' | null;
  /** What the assistant takes for its task and for each word, in milliseconds. */
  takes?: { task: number; word: number };
}

// Each clears its own folder away at the end.
process.setMaxListeners(60);

const phones: { service: { leaveGroup(): void }; crash(): void }[] = [];

/** A phone with the app and an assistant. All have the same time and the same Wi-Fi. */
export async function phone({ assistant = 'dessa', takes }: PhoneOptions = {}) {
  jest.resetModules();
  jest.doMock('@/platform/clock/clock', () => ({ clock }));
  const load = jest.requireActual;
  async function getAssistant(name: 'dessa' | 'nuvi'): Promise<void> {
    const { standInAssistant } = load<typeof import('@/assistant/standInAssistant.testkit')>(
      '@/assistant/standInAssistant.testkit',
    );
    await standInAssistant(name, { pace: () => takes?.word ?? 0 });
    const { languageModel } = load<typeof import('@/platform/languageModel/languageModel')>(
      '@/platform/languageModel/languageModel',
    );
    const model = await languageModel.load('');
    const { complete } = model;
    model.complete = async (request) => {
      if (takes) await clock.wait(takes.task);
      return complete(request);
    };
    const { modelStore } = load<typeof import('@/assistant/modelState')>('@/assistant/modelState');
    modelStore.setState({ activeModel: name });
  }
  if (assistant) await getAssistant(assistant);

  const { sockets } = load<typeof import('@/platform/sockets/sockets')>(
    '@/platform/sockets/sockets',
  );
  const { localWifi } = load<typeof import('@/platform/network/localWifi')>(
    '@/platform/network/localWifi',
  );
  const { connect, listen } = sockets;
  let isAway = false;
  let fault: 'mute' | 'deaf' | null = null;
  const ends = new Set<() => void>();
  const follow = (connection: Connection, events: ConnectionEvents): Connection => {
    let isLost = false;
    ends.add(() => {
      if (isLost) return;
      isLost = true;
      connection.close();
      events.ended();
    });
    return {
      write: (text) => void (isLost || fault === 'mute' || connection.write(text)),
      close() {
        isLost = true;
        connection.close();
      },
    };
  };
  sockets.connect = (address, port, events) => {
    const received = (text: string) => void (fault === 'deaf' || events.received(text));
    if (!isAway) return follow(connect(address, port, { ...events, received }), events);
    void Promise.resolve().then(events.ended);
    return { write: () => undefined, close: () => undefined };
  };
  sockets.listen = async (port, accept, failed) => {
    const listener = await listen(
      // Other tests on this machine have guides of their own.
      port === DEFAULT_PORT ? 0 : port,
      (connection) => {
        ends.add(() => connection.close());
        return accept(connection);
      },
      failed,
    );
    ends.add(() => listener.close());
    return listener;
  };
  const loseAll = () => {
    ends.forEach((end) => end());
    ends.clear();
  };

  const { groupTranslationService: service } = load<typeof import('./groupTranslationService')>(
    './groupTranslationService',
  );
  const { utterances } = load<typeof import('@/platform/speaking/systemVoice.node')>(
    '@/platform/speaking/systemVoice.node',
  );
  const { recogniserPhone: recogniser } = load<
    typeof import('@/platform/hearing/systemRecogniser.node')
  >('@/platform/hearing/systemRecogniser.node');
  const { refreshSpeechPacks } = load<typeof import('@/hearing/capability/speechPacks')>(
    '@/hearing/capability/speechPacks',
  );
  const { isListening } = load<typeof import('@/hearing/turns/speechService')>(
    '@/hearing/turns/speechService',
  );
  const { setRings } = load<typeof import('@/platform/sound/mediaVolume.node')>(
    '@/platform/sound/mediaVolume.node',
  );
  const packs = ['en-US', 'de-DE'];
  Object.assign(recogniser, { offered: packs, installed: packs });
  await refreshSpeechPacks({ force: true });
  const state = service.getState;
  const line = ({ isMine, senderName, translatedText }: GroupMessage) =>
    `${isMine ? 'I' : (senderName ?? 'guide')}: ${translatedText}`;
  const made = {
    service,
    state,
    sockets,
    localWifi,
    recogniser,
    isListening,
    rings: setRings,
    getAssistant,
    hear: (text: string) => recogniser.say(text),
    /** What stands on the screen. */
    read: () => state().messages.map(line),
    spoken: () => utterances.map(({ text }) => text),
    /** Out of reach of the Wi-Fi, and back. */
    wifi(on: boolean): void {
      isAway = !on;
      if (isAway) loseAll();
    },
    /** Nothing that it sends arrives, or nothing reaches it, and nobody tells it. */
    suffer: (next: typeof fault) => void (fault = next),
    /** The app is gone, without a word to anybody. */
    crash: loseAll,
  };
  phones.push(made);
  return made;
}

export type Phone = Awaited<ReturnType<typeof phone>>;

export async function leaveAll(): Promise<void> {
  for (const { service, crash } of phones.splice(0)) {
    service.leaveGroup();
    crash();
  }
  // Whatever still waits for something has its end.
  await clock.advance(60_000);
}

export function codeOf({ state }: Phone): string {
  const { ip, port, secret } = state().session!;
  return `${ip}:${port}:${secret}`;
}
