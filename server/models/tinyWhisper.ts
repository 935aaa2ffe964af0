/*
 * Builds an encoder and a decoder that together write one fixed phrase, whatever the sound. The
 * encoder hands on a constant, and the decoder looks up a row of scores by the position of each
 * token in the text. The facts stored in both files tell the engine which ids the marks and
 * languages have, so those ids, the table and the token list must agree.
 */
import { input, node, onnxFile, output, tensor, types } from './onnxFile';
import type { ModelFiles } from './tinySpeech';

const { FLOAT, INT64 } = types;

/** Those that the model can be told to hear. */
const LANGUAGES =
  'en zh de es ru ko fr ja pt tr pl ca nl ar sv it id hi fi vi he uk el ms cs ro da hu ta no th ur hr bg lt la mi ml cy sk te fa lv bn sr az sl kn et mk br eu is hy ne mn bs kk sq sw gl mr pa si km sn yo so af oc ka be tg sd gu am yi lo uz fo ht ps tk nn mt sa lb my bo tl mg as tt haw ln ha ba jw su yue'.split(
    ' ',
  );

/** The same in whisper's shape. It finds that everybody speaks `language`. */
export function tinyWhisperModel(phrase: string, language = 'en'): ModelFiles {
  // Each word but the first keeps the space before it, so that the pieces join up to the phrase
  // again.
  const words = phrase.split(' ').map((word, i) => (i ? ` ${word}` : word));
  const names = ['sot', 'eot', 'translate', 'transcribe', 'no_timestamps', 'no_speech'] as const;
  // Ids run on from the words, in the order of `names`, and the languages come after. For "good
  // day" the words are 0 and 1, `sot` is 2, `eot` 3, `no_speech` 7 and 'en' 8.
  const sign = Object.fromEntries(names.map((name, i) => [name, words.length + i])) as Record<
    (typeof names)[number],
    number
  >;
  const languages = LANGUAGES.map((_, i) => words.length + names.length + i);
  const size = words.length + names.length + languages.length;

  // The first answer is to "which language?". The words follow the four marks that begin a text.
  const spoken = languages[LANGUAGES.indexOf(language)];
  // Row p holds the answer to the token at position p. For "good day" in English that is 8, 5, 6,
  // 0, 1, 3: language, transcribe, no timestamps, both words, end. `language` must be one of
  // LANGUAGES, or no token in the first row would stand out.
  const heard = [spoken, sign.transcribe, sign.no_timestamps, ...words.keys(), sign.eot];
  const table = heard.flatMap((token) =>
    Array.from({ length: size }, (_, i) => (i === token ? 10 : 0)),
  );
  // The decoder passes its caches through untouched, since `offset` alone tells it how far the
  // text has come. 448 has to match `n_text_ctx` below.
  const memory = [1, 'N', 448, 1];
  const facts = {
    model_type: 'whisper-tiny',
    n_mels: 80,
    n_audio_ctx: 1500,
    n_audio_state: 1,
    n_audio_head: 1,
    n_audio_layer: 1,
    n_vocab: size,
    n_text_ctx: 448,
    n_text_state: 1,
    n_text_head: 1,
    n_text_layer: 1,
    ...sign,
    sot_prev: sign.sot,
    sot_lm: sign.sot,
    blank_id: sign.eot,
    sot_index: 0,
    is_multilingual: 1,
    sot_sequence: [sign.sot, languages[0], sign.transcribe].join(),
    all_language_tokens: languages.join(),
    all_language_codes: LANGUAGES.join(),
    non_speech_tokens: '',
  };
  // A single zero serves as both keys and values. `mel` is declared because the engine feeds it,
  // though no node uses it.
  const encoder = onnxFile(
    facts,
    node('Identity', ['nothing'], 'n_layer_cross_k'),
    node('Identity', ['nothing'], 'n_layer_cross_v'),
    tensor('nothing', FLOAT, [1, 1, 1, 1], [0]),
    input('mel', FLOAT, ['N', 80, 'T']),
    output('n_layer_cross_k', FLOAT, [1, 'N', 'T2', 1]),
    output('n_layer_cross_v', FLOAT, [1, 'N', 'T2', 1]),
  );
  // `count` is the number of tokens in this call and `offset` that of the tokens before it. Four
  // marks at offset 0 read rows 0 to 3, and row 3 names the first word. One token at offset 4 then
  // reads row 4. `Min` holds any later place at the last row, which is `eot`.
  const decoder = onnxFile(
    facts,
    node('Shape', ['tokens'], 'shape'),
    node('Gather', ['shape', 'one'], 'count'),
    node('Range', ['zero', 'count', 'one'], 'steps'),
    node('Add', ['steps', 'offset'], 'places'),
    node('Min', ['places', 'last'], 'rows'),
    node('Gather', ['table', 'rows'], 'scores', { axis: 0 }),
    node('Unsqueeze', ['scores', 'first'], 'logits'),
    node('Identity', ['in_n_layer_self_k_cache'], 'out_n_layer_self_k_cache'),
    node('Identity', ['in_n_layer_self_v_cache'], 'out_n_layer_self_v_cache'),
    tensor('zero', INT64, [], [0]),
    tensor('one', INT64, [], [1]),
    tensor('last', INT64, [], [heard.length - 1]),
    tensor('first', INT64, [1], [0]),
    tensor('table', FLOAT, [heard.length, size], table),
    input('tokens', INT64, ['N', 'L']),
    input('in_n_layer_self_k_cache', FLOAT, memory),
    input('in_n_layer_self_v_cache', FLOAT, memory),
    input('n_layer_cross_k', FLOAT, [1, 'N', 'T', 1]),
    input('n_layer_cross_v', FLOAT, [1, 'N', 'T', 1]),
    input('offset', INT64, [1]),
    output('logits', FLOAT, ['N', 'L', size]),
    output('out_n_layer_self_k_cache', FLOAT, memory),
    output('out_n_layer_self_v_cache', FLOAT, memory),
  );
  // Base64 keeps a word's leading space apart from the one that separates it from its id.
  const tokens = words.map((word, i) => `${Buffer.from(word).toString('base64')} ${i}\n`);
  return {
    'encoder.int8.onnx': encoder,
    'decoder.int8.onnx': decoder,
    'tokens.txt': Buffer.from(tokens.join('')),
  };
}
