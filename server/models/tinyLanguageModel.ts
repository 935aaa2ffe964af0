/** Numbers by which a GGUF file calls the types of its values. */
const NUMBER = 4;
const FRACTION = 6;
const YES_OR_NO = 7;
const TEXT = 8;
const LIST = 9;

const WIDTH = 64;
const INNER = 128;
const HEADS = 2;
const HEAD = 32;
const BLOCKS = 2;
/** Tensors begin at multiples of this. */
const STEP = 32;

/**
 * The three writers below fix the width and the little-endian order that GGUF expects. This one
 * throws on a negative number or one beyond 32 bits.
 */
const u32 = (value: number) => {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32LE(value);
  return bytes;
};
const u64 = (value: number) => {
  const bytes = Buffer.alloc(8);
  bytes.writeBigUInt64LE(BigInt(value));
  return bytes;
};
const f32 = (value: number) => {
  const bytes = Buffer.alloc(4);
  bytes.writeFloatLE(value);
  return bytes;
};
/**
 * The length counts bytes and not characters: '▁' is one character but is written with length 3.
 */
const text = (value: string) => Buffer.concat([u64(Buffer.byteLength(value)), Buffer.from(value)]);
/**
 * Fills up with zeros to the next multiple of STEP. 70 bytes get 26 more. The outer remainder
 * keeps 64 bytes at 64, where 32 would otherwise be added.
 */
const padded = (bytes: Buffer) =>
  Buffer.concat([bytes, Buffer.alloc((STEP - (bytes.length % STEP)) % STEP)]);

const fact = (key: string, type: number, value: Buffer) =>
  Buffer.concat([text(key), u32(type), value]);
const number = (key: string, value: number) => fact(key, NUMBER, u32(value));
const fraction = (key: string, value: number) => fact(key, FRACTION, f32(value));
const flag = (key: string, value: boolean) => fact(key, YES_OR_NO, Buffer.from([Number(value)]));
const word = (key: string, value: string) => fact(key, TEXT, text(value));
/**
 * The type of the items is given once, before their count, so `values` must already be encoded in
 * that type and carry no type of their own.
 */
const list = (key: string, type: number, values: Buffer[]) =>
  fact(key, LIST, Buffer.concat([u32(type), u64(values.length), ...values]));

/**
 * Kinds of token as llama.cpp numbers them.
 */
const [PLAIN, UNKNOWN, CONTROL, BYTE] = [1, 2, 3, 6];

/** Marks of a turn, all bytes, then the signs of a keyboard. */
const TOKENS: [sign: string, type: number][] = [
  ['<pad>', CONTROL],
  ['<eos>', CONTROL],
  ['<bos>', CONTROL],
  ['<unk>', UNKNOWN],
  ['<start_of_turn>', CONTROL],
  ['<end_of_turn>', CONTROL],
  ...Array.from({ length: 256 }, (_, byte): [string, number] => [
    `<0x${byte.toString(16).toUpperCase().padStart(2, '0')}>`,
    BYTE,
  ]),
  ['▁', PLAIN],
  ...Array.from({ length: 94 }, (_, i): [string, number] => [String.fromCharCode(33 + i), PLAIN]),
];

/**
 * The token ids near the end are positions in TOKENS: `<pad>` 0, `<eos>` 1, `<bos>` 2, `<unk>` 3
 * and `<end_of_turn>` 5. Whoever reorders the first entries there must change them here too. The
 * three tokenizer lists run parallel to TOKENS, one item for each token. Each entry must be
 * exactly one key with its value, because the header states the length of this array as their
 * count.
 */
const facts = (name: string) => [
  word('general.architecture', 'gemma3'),
  word('general.name', name),
  number('gemma3.context_length', 4096),
  number('gemma3.embedding_length', WIDTH),
  number('gemma3.block_count', BLOCKS),
  number('gemma3.feed_forward_length', INNER),
  number('gemma3.attention.head_count', HEADS),
  number('gemma3.attention.head_count_kv', 1),
  number('gemma3.attention.key_length', HEAD),
  number('gemma3.attention.value_length', HEAD),
  number('gemma3.attention.sliding_window', 512),
  fraction('gemma3.rope.freq_base', 1e6),
  fraction('gemma3.attention.layer_norm_rms_epsilon', 1e-6),
  word('tokenizer.ggml.model', 'llama'),
  word('tokenizer.ggml.pre', 'default'),
  list(
    'tokenizer.ggml.tokens',
    TEXT,
    TOKENS.map(([sign]) => text(sign)),
  ),
  list(
    'tokenizer.ggml.scores',
    FRACTION,
    TOKENS.map((_, i) => f32(-i)),
  ),
  list(
    'tokenizer.ggml.token_type',
    NUMBER + 1,
    TOKENS.map(([, type]) => u32(type)),
  ),
  number('tokenizer.ggml.bos_token_id', 2),
  number('tokenizer.ggml.eos_token_id', 1),
  number('tokenizer.ggml.unknown_token_id', 3),
  number('tokenizer.ggml.padding_token_id', 0),
  number('tokenizer.ggml.eot_token_id', 5),
  flag('tokenizer.ggml.add_bos_token', true),
  flag('tokenizer.ggml.add_space_prefix', false),
];

/**
 * Sizes name the dimension that runs fastest first, so `[WIDTH, INNER]` takes 64 numbers in and
 * gives 128. The queries have room for both heads, 2 × 32, but keys and values for one, in step
 * with `head_count_kv` being 1.
 */
const block = (i: number): [string, number[]][] =>
  Object.entries({
    attn_norm: [WIDTH],
    attn_q: [WIDTH, HEADS * HEAD],
    attn_k: [WIDTH, HEAD],
    attn_v: [WIDTH, HEAD],
    attn_output: [HEADS * HEAD, WIDTH],
    attn_q_norm: [HEAD],
    attn_k_norm: [HEAD],
    post_attention_norm: [WIDTH],
    ffn_norm: [WIDTH],
    ffn_gate: [WIDTH, INNER],
    ffn_up: [WIDTH, INNER],
    ffn_down: [INNER, WIDTH],
    post_ffw_norm: [WIDTH],
  }).map(([name, size]) => [`blk.${i}.${name}.weight`, size]);

/**
 * The order here is the order of the data in the file: `weights` and the index in
 * `tinyLanguageModel` both follow it by position.
 */
const TENSORS: [name: string, size: number[]][] = [
  ['token_embd.weight', [WIDTH, TOKENS.length]],
  ['output_norm.weight', [WIDTH]],
  ['output.weight', [WIDTH, TOKENS.length]],
  ...Array.from({ length: BLOCKS }, (_, i) => block(i)).flat(),
];

/**
 * Fills the tensors from a fixed seed, so that each run gives the same bytes. Since all draw from
 * one sequence, adding or moving a random tensor changes the numbers of those after it.
 */
function weights(): Buffer[] {
  let seed = 42;
  const random = () => {
    // `Math.imul` keeps the low 32 bits, which a plain product would lose to rounding, and `>>> 0`
    // makes them unsigned. The result then lies from -0.1 up to, but not including, 0.1.
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return (seed / 2 ** 32 - 0.5) * 0.2;
  };
  return TENSORS.map(([name, size]) => {
    const values = new Float32Array(size.reduce((all, one) => all * one));
    // 'post_' has to be tested first, because `post_attention_norm` contains 'norm' as well. At
    // 0.1 these norms let a block change what passes through it only a little, which helps the
    // first number set below to reach the last layer. Null means random.
    const steady = name.includes('post_') ? 0.1 : name.includes('norm') ? 1 : null;
    for (let i = 0; i < values.length; i++) values[i] = steady ?? random();
    // The first number of each token is the same. The last layer makes of it a low score for all
    // that can't be read, so that the model writes plain signs only.
    TOKENS.forEach(([, type], i) => {
      // Token i has its row of 64 numbers from `i * WIDTH` on, so the first number of token 3 is
      // at 192. The marks that end a turn aren't PLAIN, so they get -20 too.
      if (name === 'token_embd.weight') values[i * WIDTH] = 0.1;
      if (name === 'output.weight') values[i * WIDTH] = type === PLAIN ? 0 : -20;
    });
    return padded(Buffer.from(values.buffer));
  });
}

/**
 * Half a megabyte that llama.cpp takes for a Gemma 3 model. It writes nonsense, which still obeys the
 * form that is asked for.
 */
export function tinyLanguageModel(name: string): Buffer {
  const about = facts(name);
  const content = weights();
  // Offsets count from the start of the tensor data, not of the file. The first tensor is at 0 and
  // takes 64 × 357 × 4 = 91392 bytes, so the second is at 91392 and the third, 256 bytes on, at
  // 91648.
  let offset = 0;
  const index = TENSORS.map(([tensor, size], i) => {
    // Name, number of dimensions, the dimensions, the type (0 is a 32-bit float) and the place.
    const entry = [text(tensor), u32(size.length), ...size.map(u64), u32(0), u64(offset)];
    // The padded length is what counts, as the next tensor begins only after the zeros.
    offset += content[i].length;
    return Buffer.concat(entry);
  });
  // The header holds the format's version, then the count of tensors before that of facts. The
  // facts and the index must follow in that same file order, facts first.
  const head = [Buffer.from('GGUF'), u32(3), u64(index.length), u64(about.length)];
  // The head is padded as well, because the data has to begin at a multiple of STEP for the
  // offsets to hold.
  return Buffer.concat([padded(Buffer.concat([...head, ...about, ...index])), ...content]);
}
