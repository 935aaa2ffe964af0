import { createSpeechQueue, type SpeechQueueContext } from './speechQueue';
import { StreamingTtsChunker } from './streamingChunker';
import { ttsProvider } from './ttsProvider';

const settled = () => new Promise((resolve) => setTimeout(resolve, 0));

function speaker() {
  const state = { epoch: 0, muted: false, silenced: false, mic: false, blocked: 0 };
  const listeners = new Set<() => void>();
  const context: SpeechQueueContext = {
    getEpoch: () => state.epoch,
    isMuted: () => state.muted,
    isSilenced: () => state.silenced,
    onSilentBlocked: () => void state.blocked++,
    isMicCapturing: () => state.mic,
    subscribe(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  };
  return {
    context,
    set(fields: Partial<typeof state>) {
      Object.assign(state, fields);
      [...listeners].forEach((listener) => listener());
    },
    state,
    listeners,
  };
}

describe('the speech queue', () => {
  let spoken: string[];
  let ends: (() => void)[];
  beforeEach(() => {
    spoken = [];
    ends = [];
    jest.spyOn(ttsProvider, 'speak').mockImplementation((text) => {
      spoken.push(text);
      return new Promise((resolve) => ends.push(resolve));
    });
  });

  it('speaks in order, and nothing that went stale behind a long text', async () => {
    const queue = createSpeechQueue();
    const { context, set } = speaker();
    ['One.', 'Two.', 'Three.'].forEach((text) => queue.enqueue(text, 'en-US', 1, context));
    await settled();
    expect(spoken).toEqual(['One.']);
    ends[0]();
    await settled();
    expect(spoken).toEqual(['One.', 'Two.']);
    set({ epoch: 1 });
    queue.reset();
    queue.enqueue('New.', 'en-US', 1, context);
    ends[1]();
    await settled();
    expect(spoken).toEqual(['One.', 'Two.', 'New.']);
  });

  it('waits for the microphone, and drops what is muted or blocked', async () => {
    const queue = createSpeechQueue();
    const { context, set, state, listeners } = speaker();
    const after = jest.fn();
    set({ mic: true });
    queue.enqueue('Later.', 'en-US', 1, context);
    queue.afterQueued(after);
    await settled();
    expect(spoken).toEqual([]);
    set({ mic: false });
    await settled();
    expect([spoken, listeners.size]).toEqual([['Later.'], 0]);
    expect(after).not.toHaveBeenCalled();
    set({ muted: true });
    queue.enqueue('Muted.', 'en-US', 1, context);
    ends[0]();
    await settled();
    set({ muted: false, silenced: true });
    queue.enqueue('Silenced.', 'en-US', 1, context);
    await settled();
    expect([spoken, state.blocked]).toEqual([['Later.'], 1]);
    expect(after).toHaveBeenCalledTimes(1);
  });
});

it.each<[string, string[], string, string[]]>([
  [
    'sentences',
    ['Hello. Wor', 'Hello. World. And'],
    'Hello. World. And more',
    ['Hello.', 'World.', 'And more'],
  ],
  [
    'numbers',
    ['It is 3.', 'It is 3.5 km away. Next'],
    'It is 3.5 km away. Next',
    ['It is 3.5 km away.', 'Next'],
  ],
  ['a number at the end', ['Gate 3.'], 'Gate 3.', ['Gate 3.']],
  ['marks alone', ['…', '… Well.'], '… Well.', ['Well.']],
  ['an answer that changes', ['One. Two', 'Other. Two.'], 'Other. Two.', ['One.']],
  ['an answer in one piece', [], 'All at once. Yes', ['All at once. Yes']],
])('hands out an answer by its sentences: %s', (_, partials, final, wanted) => {
  const chunks: string[] = [];
  const chunker = new StreamingTtsChunker({ onChunk: (chunk) => chunks.push(chunk) });
  partials.forEach((text) => chunker.handlePartial(text));
  chunker.finish(final);
  expect(chunks).toEqual(wanted);
});
