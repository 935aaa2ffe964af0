/*
 * Builds a speech model that spells out one fixed phrase. The graph never looks at the sound
 * itself, only at its length: each 320 samples give one row of scores from a table, so 3200
 * samples give ten. Past the end of the table the last row, a blank, is repeated, and a sound that
 * is too short cuts the phrase off.
 */
import { input, node, onnxFile, output, tensor, types } from './onnxFile';
import type { ModelFiles } from './tinySpeech';

const { FLOAT, INT64 } = types;

/** The same for the model of many languages, which hears letter by letter in the sound itself. */
export function tinyOmnilingualModel(phrase: string): ModelFiles {
  const letters = [...new Set(phrase)];
  const tokens = ['<s>', '<pad>', '</s>', '<unk>', ...letters];
  // Token 0 serves as the blank. It stands after each letter because equal neighbours would be
  // merged into one: "all" becomes 4, 0, 5, 0, 5, 0, 0.
  const heard = [...[...phrase].flatMap((letter) => [tokens.indexOf(letter), 0]), 0];
  const table = heard.flatMap((token) => tokens.map((_, i) => (i === token ? 10 : 0)));
  const model = onnxFile(
    { model_type: 'omnilingual-asr-ctc', comment: 'tiny' },
    node('Shape', ['x'], 'shape'),
    node('Gather', ['shape', 'one'], 'samples'),
    node('Div', ['samples', 'frame'], 'count'),
    node('Range', ['zero', 'count', 'one'], 'steps'),
    node('Min', ['steps', 'last'], 'rows'),
    node('Gather', ['table', 'rows'], 'scores', { axis: 0 }),
    node('Unsqueeze', ['scores', 'first'], 'logits'),
    tensor('zero', INT64, [], [0]),
    tensor('one', INT64, [], [1]),
    tensor('frame', INT64, [], [320]),
    tensor('last', INT64, [], [heard.length - 1]),
    tensor('first', INT64, [1], [0]),
    tensor('table', FLOAT, [heard.length, tokens.length], table),
    input('x', FLOAT, ['N', 'T']),
    output('logits', FLOAT, ['N', 'T2', tokens.length]),
  );
  const list = tokens.map((token, i) => `${token} ${i}\n`).join('');
  return { 'model.int8.onnx': model, 'tokens.txt': Buffer.from(list) };
}
