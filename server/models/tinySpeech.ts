import { input, node, onnxFile, output, tensor, types } from './onnxFile';

const { FLOAT, INT32, INT64 } = types;

/** The files of a model by their names. */
export type ModelFiles = Record<string, Buffer>;

const list = (words: string[]) => words.map((word, i) => `${word} ${i}`).join('\n') + '\n';
const marked = (phrase: string) => phrase.split(' ').map((word) => `▁${word}`);

/**
 * A few kilobytes that the speech engine takes for a SenseVoice model. It hears one phrase, whatever
 * is said.
 */
export function tinySpeechModel(phrase: string): ModelFiles {
  const words = marked(phrase);
  const tokens = ['<blk>', '<|en|>', '<|NEUTRAL|>', '<|Speech|>', '<|withitn|>', ...new Set(words)];
  // Four leading marks, then a word and a blank in turn. The last row, a blank, goes on to the end.
  const heard = [1, 2, 3, 4, ...words.flatMap((word) => [tokens.indexOf(word), 0])];
  const table = heard.flatMap((token) => tokens.map((_, i) => (i === token ? 10 : 0)));
  const facts = {
    vocab_size: tokens.length,
    lfr_window_size: 7,
    lfr_window_shift: 6,
    normalize_samples: 0,
    with_itn: 14,
    without_itn: 15,
    comment: 'tiny',
    lang_auto: 0,
    lang_zh: 3,
    lang_en: 4,
    lang_yue: 7,
    lang_ja: 11,
    lang_ko: 12,
    neg_mean: Array(560).fill(0).join(),
    inv_stddev: Array(560).fill(1).join(),
  };
  const model = onnxFile(
    facts,
    node('Shape', ['x'], 'shape'),
    node('Gather', ['shape', 'one'], 'frames'),
    node('Add', ['frames', 'four'], 'count'),
    node('Range', ['zero', 'count', 'one'], 'steps'),
    node('Min', ['steps', 'last'], 'rows'),
    node('Gather', ['table', 'rows'], 'scores', { axis: 0 }),
    node('Unsqueeze', ['scores', 'first'], 'logits'),
    tensor('zero', INT64, [], [0]),
    tensor('one', INT64, [], [1]),
    tensor('four', INT64, [], [4]),
    tensor('last', INT64, [], [heard.length - 1]),
    tensor('first', INT64, [1], [0]),
    tensor('table', FLOAT, [heard.length, tokens.length], table),
    input('x', FLOAT, ['N', 'T', 560]),
    input('x_length', INT32, ['N']),
    input('language', INT32, ['N']),
    input('text_norm', INT32, ['N']),
    output('logits', FLOAT, ['N', 'T2', tokens.length]),
  );
  return { 'tokens.txt': Buffer.from(list(tokens)), 'model.int8.onnx': model };
}
