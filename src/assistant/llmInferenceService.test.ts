import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { languageModel } from '@/platform/languageModel/languageModel';

import { hostedModels } from '../../server/models/hostedModels';
import { MODEL_CONFIGS, type AssistantModel } from './assistantModels';
import { generateResponse, initializeLlm } from './llmInferenceService';
import { inTurn, isLlmReady, llmWarmup, unloadModel } from './loadedModel';
import { modelManager } from './modelManager';
import { userTurn } from './prompts';

const LONG = { maxTokens: 1500 };
/** The engine's build for Node can lose itself over answers that take it no time at all. */
const SHORT = 200;
const stopped = { name: 'GenerationStoppedError' };
const loads = jest.spyOn(languageModel, 'load');

const stopper = () => {
  const controller = new AbortController();
  return { signal: controller.signal, abort: () => controller.abort() };
};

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

/** A long request that has begun to answer, and so is heard while it comes. */
async function begin() {
  const { signal, abort } = stopper();
  let outcome!: Promise<unknown>;
  await new Promise<void>((heard) => {
    const answer = generateResponse('Tell me', { ...LONG, signal, onPartialResult: () => heard() });
    outcome = answer.catch((error: unknown) => error).finally(heard);
  });
  return { outcome, abort };
}

test('an answer obeys its form, and is heard whole', async () => {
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
  const answer = await generateResponse(userTurn('Where to?', 'Open my trip'), {
    jsonSchema,
    onPartialResult: (text) => void pieces.push(text),
  });
  expect(JSON.parse(answer)).toEqual({
    complete: expect.any(Boolean),
    command: expect.stringMatching(/^(OpenTrip|AnswerQuestion)$/),
  });
  expect(pieces.join('')).toBe(answer);
});

test('a request is cancelled by itself, before its turn or in it', async () => {
  const waiting = stopper();
  const running = await begin();
  const heard = jest.fn();
  const second = generateResponse('B', { signal: waiting.signal, onPartialResult: heard });
  const third = generateResponse('C', { maxTokens: SHORT });
  waiting.abort();
  running.abort();
  expect(await running.outcome).toMatchObject(stopped);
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
  const { signal, abort } = stopper();
  const answer = generateResponse('Tell me', { ...LONG, signal });
  await isWarming();
  abort();
  await expect(answer).rejects.toMatchObject(stopped);
  expect(isLlmReady()).toBe(true);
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
  const { outcome, abort } = await begin();
  setActive(false);
  abort();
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

test('a new active model takes the place of the old one', async () => {
  expect(await initializeLlm()).toBe(true);
  await modelManager.setActiveModel('nuvi');
  expect(isLlmReady()).toBe(false);
  expect(await initializeLlm()).toBe(true);
  expect(loads).toHaveBeenLastCalledWith(MODEL_CONFIGS.nuvi.file.to);
});

test('a prompt has the marks of the model that reads it, whichever was active before', async () => {
  await unloadModel();
  const complete = async ({ prompt }: { prompt: string }) => prompt;
  loads.mockResolvedValue({ complete, stop: async () => {}, release: async () => {} });
  const asked = generateResponse('A');
  await modelManager.setActiveModel('dessa');
  expect(await asked).toBe('<start_of_turn>user\nA<end_of_turn>\n<start_of_turn>model\n');
  await modelManager.setActiveModel('nuvi');
  expect(await generateResponse(['A', 'B', 'C'])).toBe(
    '<|turn>user\nA<turn|>\n<|turn>model\nB<turn|>\n<|turn>user\nC<turn|>\n<|turn>model\n',
  );
  loads.mockRestore();
});

test('without a model every request fails, and says why', async () => {
  await modelManager.deleteModel('dessa');
  expect(await initializeLlm()).toBe(true);
  await modelManager.deleteModel('nuvi');
  expect(await initializeLlm()).toBe(false);
  expect(llmWarmup.state).toBe('cold');
  await expect(generateResponse('A')).rejects.toThrow('On-device assistant model required');
});
