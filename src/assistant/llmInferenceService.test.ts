import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { languageModel } from '@/platform/languageModel/languageModel';

import { hostedModels } from '../../server/models/hostedModels';
import { MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import {
  generateResponse,
  generateTogether,
  initializeLlm,
  stopGeneration,
} from './llmInferenceService';
import { inTurn, isLlmReady, llmWarmup, unloadModel } from './loadedModel';
import { modelManager } from './modelManager';
import { wrapUserTurn } from './prompts';

const LONG = { maxTokens: 1500 };
/** The engine's build for Node can lose itself over answers that take it no time at all. */
const SHORT = 200;
const stopped = { name: 'GenerationStoppedError' };
const loads = jest.spyOn(languageModel, 'load');

async function put(model: AssistantModel): Promise<void> {
  const { to } = MODEL_CONFIGS[model].file;
  await files.makeDirectory(to.slice(0, to.lastIndexOf('/')));
  await files.write(to, hostedModels().contents.get(to.split('/').at(-1)!)!);
}

beforeAll(async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await put('dessa');
  await put('nuvi');
  await modelManager.initialize();
  await modelManager.setActiveModel('dessa');
});
afterAll(unloadModel);

/** A long request that has begun to answer. */
async function begin(signal?: AbortSignal) {
  let outcome!: Promise<unknown>;
  await new Promise<void>((heard) => {
    const answer = generateResponse('Tell me', { ...LONG, signal, onPartialResult: () => heard() });
    outcome = answer.catch((error: unknown) => error).finally(heard);
  });
  return { outcome };
}

test('an answer obeys its form and is heard as it comes', async () => {
  const jsonSchema = {
    type: 'object',
    properties: {
      complete: { type: 'boolean' },
      command: { type: 'string', enum: ['OpenTrip', 'AnswerQuestion'] },
    },
    required: ['complete', 'command'],
    additionalProperties: false,
  };
  const pieces: string[] = [];
  const answer = await generateResponse(wrapUserTurn('Where to?', 'Open my trip'), {
    jsonSchema,
    onPartialResult: (text) => void pieces.push(text),
  });
  expect(JSON.parse(answer)).toEqual({
    complete: expect.any(Boolean),
    command: expect.stringMatching(/^(OpenTrip|AnswerQuestion)$/),
  });
  expect(pieces.length).toBeGreaterThan(5);
  expect(pieces.join('')).toBe(answer);
});

test('a stop ends what runs, and what waits behind it is answered', async () => {
  const { outcome } = await begin();
  const next = generateResponse('Then this', { maxTokens: SHORT });
  await stopGeneration();
  expect(await outcome).toMatchObject(stopped);
  expect(await next).toMatch(/./);
});

test('a request is cancelled by itself, before its turn or in it', async () => {
  const [running, waiting] = [new AbortController(), new AbortController()];
  const { outcome } = await begin(running.signal);
  const heard = jest.fn();
  const second = generateResponse('B', { signal: waiting.signal, onPartialResult: heard });
  const third = generateResponse('C', { maxTokens: SHORT });
  waiting.abort();
  running.abort();
  expect(await outcome).toMatchObject(stopped);
  await expect(second).rejects.toMatchObject(stopped);
  expect(heard).not.toHaveBeenCalled();
  expect(await third).toMatch(/./);
});

/** The model has only begun to load. */
const isWarming = () =>
  new Promise<void>((done) => {
    const forget = llmWarmup.subscribe(() => (forget(), done()));
  });

test('a stop while the model loads is not lost', async () => {
  await unloadModel();
  const answer = generateResponse('Tell me', LONG);
  await isWarming();
  await stopGeneration();
  await expect(answer).rejects.toMatchObject(stopped);
  expect(isLlmReady()).toBe(true);
});

test('a batch keeps its turn, and a stop ends all of it', async () => {
  const order: string[] = [];
  const say = (name: string) => () => void order.push(name);
  let isUnderWay!: () => void;
  const underWay = new Promise<void>((done) => (isUnderWay = done));
  const batch = generateTogether(async (executor) => {
    await generateResponse('1', { maxTokens: SHORT, executor }).then(say('first'));
    // Loading is asked for by whoever uses the model, also in here.
    expect(await initializeLlm()).toBe(true);
    const rest = ['2', '3'].map((prompt) =>
      generateResponse(prompt, { ...LONG, executor, onPartialResult: isUnderWay }),
    );
    return Promise.allSettled(rest);
  });
  const outside = generateResponse('4', { maxTokens: SHORT }).then(say('outside'));
  await underWay;
  await stopGeneration();
  const ends = await batch;
  expect(ends).toMatchObject([{ reason: stopped }, { reason: stopped }]);
  await outside;
  expect(order).toEqual(['first', 'outside']);
});

test('the model is loaded once and for the next request, and leaves with the app', async () => {
  await unloadModel();
  loads.mockClear();
  const states: string[] = [];
  const forget = llmWarmup.subscribe((state) => void states.push(state));
  await Promise.all([
    initializeLlm(),
    initializeLlm(),
    generateResponse('A', { maxTokens: SHORT }),
  ]);
  expect(loads).toHaveBeenCalledTimes(1);
  const { outcome } = await begin();
  setActive(false);
  await stopGeneration();
  expect(await outcome).toMatchObject(stopped);
  await unloadModel();
  expect(states).toEqual(['warming', 'warm', 'cold']);
  forget();

  // A glance at another app, such as the camera, costs nothing.
  const loading = initializeLlm();
  await isWarming();
  setActive(false);
  expect(await loading).toBe(true);
  await clock.advance(50_000);
  setActive(true);
  await clock.advance(50_000);
  expect(isLlmReady()).toBe(true);
  setActive(false);
  for (let waits = 0; waits < 2; waits++) await clock.advance(60_000);
  await inTurn(async () => {});
  expect(isLlmReady()).toBe(false);
  setActive(true);
  expect(await generateResponse('B', { maxTokens: SHORT })).toMatch(/./);
});

test('a new active model takes the place of the old one, and its marks that of the old', async () => {
  expect(await initializeLlm()).toBe(true);
  expect(wrapUserTurn('A', '')).toBe(
    '<start_of_turn>user\nA\n\n<end_of_turn>\n<start_of_turn>model\n',
  );
  await modelManager.setActiveModel('nuvi');
  expect(isLlmReady()).toBe(false);
  expect(wrapUserTurn('A')).toBe('<|turn>user\nA<turn|>\n<|turn>model\n');
  expect(await initializeLlm()).toBe(true);
  expect(loads).toHaveBeenLastCalledWith(MODEL_CONFIGS.nuvi.file.to);

  await modelManager.deleteModel('dessa');
  expect(isLlmReady()).toBe(true);
  await modelManager.deleteModel('nuvi');
  await initializeLlm();
  expect(llmWarmup.state).toBe('cold');
  await expect(generateResponse('A')).rejects.toThrow('On-device assistant model required');
});
