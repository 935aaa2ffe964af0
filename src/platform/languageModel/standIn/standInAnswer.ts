import { spellWell } from './phraseBook';
import { answerAsTranslator } from './translations';

/**
 * Answers in place of a language model, where none can run. It translates what its phrase book holds.
 * Beyond that it knows nothing: it keeps the form that is asked for and takes its words from the prompt.
 */
interface Schema {
  type?: string;
  enum?: unknown[];
  maxLength?: number;
  properties?: Record<string, Schema>;
}

const LABELS = /^(?:Transcript|Text|Question|New message|User said): /gm;
const EXAMPLES = /^User said: "(.*)"\n(\{.*\})$/gm;
const SMALL_WORDS = new Set(['a', 'an', 'the', 'my', 'of', 'to', 'me', 'please']);

const userTurns = (prompt: string) =>
  prompt
    .split(/(?:<start_of_turn>|<\|turn>)user\n/)
    .slice(1)
    .map((turn) => turn.split(/<end_of_turn>|<turn\|>/)[0]);

/** Of several turns, the first ones are an example. */
function taskOf(turns: string[]) {
  const [instruction, ...content] = turns[0].split('\n\n');
  return { instruction, text: turns.length > 1 ? turns.at(-1)! : content.join('\n\n') };
}

/** The last word of a thought that isn't at its end. */
const GOES_ON =
  /(?:[,，、،]|(?<!\p{L})(?:and|but|or|because|to|the|a|und|aber|oder|weil|der|die|das|y|pero|porque|el|la|et|mais|parce que|le|les))$/iu;

/** What the traveller said, without the instruction before it. */
function saidIn(turn: string): string {
  const label = [...turn.matchAll(LABELS)].at(-1);
  const text = label
    ? turn.slice(label.index + label[0].length)
    : turn.slice(turn.indexOf('\n\n') + 1);
  return text.trim().replace(/^"([^]*)"$/, '$1');
}

const wordsOf = (text: string) => text.match(/[\p{L}\p{N}’'-]+/gu) ?? [];
const lower = (words: string[]) => words.map((word) => word.toLowerCase());

function fill(schema: Schema, said: string, name = ''): unknown {
  if (schema.enum) return schema.enum[0];
  if (name === 'complete') return !GOES_ON.test(said.trim());
  if (schema.type === 'boolean') return !name.startsWith('needs');
  if (schema.type === 'string') return said.slice(0, schema.maxLength);
  if (schema.type !== 'object') return schema.type === 'array' ? [] : 0;
  const fields = Object.entries(schema.properties ?? {});
  return Object.fromEntries(fields.map(([key, field]) => [key, fill(field, said, key)]));
}

/** The answer of the example that has the most words in common with what was said. */
function byExample(examples: string[][], said: string): string {
  const words = wordsOf(said);
  const choices = examples.map(([, sentence, answer]) => {
    const { command, args } = JSON.parse(answer) as { command: string; args: { name?: string } };
    const own = lower(wordsOf(args.name ?? ''));
    const frame = lower(wordsOf(sentence)).filter((word) => !own.includes(word));
    const isNew = (word: string) =>
      !frame.includes(word.toLowerCase()) && !SMALL_WORDS.has(word.toLowerCase());
    const shared = words.filter((word) => !isNew(word)).length;
    const day = /\d/.test(sentence) ? (said.match(/\d+/)?.[0] ?? '') : '';
    const name = own.length ? words.filter((word) => isNew(word) && !/^\d+$/.test(word)) : [];
    return { shared, answer: { command, args: { name: name.join(' '), dayId: day } } };
  });
  const best = choices.reduce((one, other) => (one.shared > other.shared ? one : other));
  return JSON.stringify(best.answer);
}

const DAY = 'Day itinerary data:\n';

/** A day of a trip, from the record that the prompt holds. */
function tellDay(record: string): string {
  const { dayReference, tripName, destinations } = JSON.parse(record);
  const names = destinations.map(({ name }: { name: string }) => name).join(', ');
  return `${tripName}, ${dayReference}: ${names || 'nothing is planned'}. On a phone, the assistant tells more.`;
}

export function standInAnswer(prompt: string, schema?: object): string {
  const turns = userTurns(prompt);
  const turn = turns.at(-1)!;
  const said = saidIn(turn);
  const examples = [...turn.matchAll(EXAMPLES)];
  if (schema && examples.length) return byExample(examples, said);
  const isPhoto = turn.includes('text recognised from a photo');
  if (schema) return JSON.stringify(fill(schema, isPhoto ? spellWell(said) : said));
  const translation = answerAsTranslator(taskOf(turns));
  if (translation !== null) return translation;
  if (said.startsWith(DAY)) return tellDay(said.slice(DAY.length));
  if (/^Question: /m.test(turn))
    return `This browser has no real assistant to ask “${said}”. On a phone, one answers here.`;
  return said;
}
