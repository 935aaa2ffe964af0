import { composerHint } from './composerHint';

const failed = { language: 'de', handsFree: false, at: 1 };
const missed = { speechUnavailable: null, missedTurnAt: 1 };

test.each<[string, Partial<Parameters<typeof composerHint>[0]>, string | undefined]>([
  ['nothing went wrong', {}, undefined],
  ['the model failed', { speechUnavailable: { ...failed, error: 'no memory' } }, 'no memory'],
  [
    'the microphone isn’t allowed',
    { speechUnavailable: { ...failed, message: 'Allow the microphone' } },
    'Allow the microphone',
  ],
  ['its voice isn’t there', { speechUnavailable: failed }, 'isn’t saved for offline'],
  [
    'that ended the hands-free mode',
    { speechUnavailable: { ...failed, handsFree: true } },
    'Hands-free paused',
  ],
  ['nothing was heard', missed, 'Didn’t catch that'],
  ['one speaks again', { ...missed, turnState: 'listening' }, undefined],
  ['the phone listens all the time', { ...missed, autoListening: true }, undefined],
])('when %s', (_, state, text) => {
  const hint = composerHint({
    speechUnavailable: null,
    missedTurnAt: null,
    turnState: 'idle',
    autoListening: false,
    ...state,
  });
  if (text) expect(hint?.text).toContain(text);
  else expect(hint).toBeNull();
});
