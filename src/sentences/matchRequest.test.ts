/*
 * Sends whole requests through `matchRequest` and checks the command and arguments that come back.
 * Example requests are read from the `requests` folder while the tests are being collected, one
 * suite per file, so another language needs no code here. The later tests hold rules that go
 * beyond single examples: bare keywords, confidence, questions about opening hours, and what works
 * without a network.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { CommandArgs } from '@/records/voiceCommand';
import { AUDIO_COMMANDS, OFFLINE_SUPPORTED_COMMANDS } from './commandTable';
import { matchRequest } from './matchRequest';

/** Requests by command, each with the name in it or with all that it tells. */
type Requests = Record<string, string[] | Record<string, string | Record<string, unknown>>>;

/**
 * `??` passes over null and undefined only, so an empty `destination` would hide a `region`.
 */
const nameOf = ({ destination, region, end_location }: CommandArgs) =>
  destination ?? region ?? end_location ?? '';

const folder = join(__dirname, 'requests');
const languages = readdirSync(folder).map((file) => {
  const requests: Requests = JSON.parse(readFileSync(join(folder, file), 'utf8'));
  // In a plain list the expected name is '', so a place read by mistake fails the case. A string
  // is the expected name, and an object can ask for any arguments.
  const cases = Object.entries(requests).flatMap(([command, said]) =>
    Array.isArray(said)
      ? said.map((request) => ({ command, request, told: { name: '' } }))
      : Object.entries(said).map(([request, told]) => ({
          command,
          request,
          told: typeof told === 'string' ? { name: told } : told,
        })),
  );
  return { language: file, cases };
});

describe.each(languages)('what travellers say in $language', ({ cases }) => {
  it.each(cases)('$command: $request', ({ command, request, told }) => {
    const match = matchRequest(request);
    // `courtesy` comes before the arguments, as a default they can replace, and `name` after them,
    // so that it wins. Arguments that `told` leaves out aren't compared.
    expect({
      command: match.command,
      courtesy: '',
      ...match.args,
      name: nameOf(match.args),
    }).toMatchObject({
      command,
      ...told,
    });
  });
});

test.each(
  AUDIO_COMMANDS.flatMap(({ command, keywords }) => keywords.map((word) => [word, command])),
)('"%s" alone asks for %s, or for another command of that word', (word) => {
  // A keyword may belong to several commands, and any of them will do.
  const sharing = AUDIO_COMMANDS.filter(({ keywords }) => keywords.includes(word));
  expect(sharing.map(({ command }) => command)).toContain(matchRequest(word).command);
});

test('the more a request has of a command’s keywords, the surer is the match', () => {
  const confidence = (request: string) => matchRequest(request).confidence;
  expect(confidence('download Nuvi')).toBeCloseTo(0.571, 3);
  expect(confidence('show me day 3')).toBeCloseTo(0.6875, 4);
  expect(confidence('what are we doing tomorrow')).toBe(0.7);
  expect(confidence('xyz')).toBe(0.3);
});

test.each([
  'Is anything open near here?',
  'Qu’est-ce qui est ouvert près d’ici',
  '¿Qué museo está abierto el lunes?',
  '어디가 열려 있어?',
  '哪个博物馆周一开门？',
])('%s asks for the hours of no one place, and for no help', (request) => {
  const { args, mayNeedHelp } = matchRequest(request);
  expect([args.about, mayNeedHelp]).toEqual([undefined, undefined]);
});

test('a phone without a network knows what needs one, and what is about downloads', () => {
  const commands = (requests: string[]) => requests.map((request) => matchRequest(request).command);
  const online = commands([
    'find a hotel near the Colosseum',
    'plan a trip to Spain',
    'can you change my trip to add Nice',
  ]);
  expect(online).toEqual(['SearchHotels', 'PlanTrip', 'ModifyTrip']);
  const offline = commands(['show me my hotel', 'tell me about the hotel']);
  const isOffline = (command: (typeof online)[number]) =>
    OFFLINE_SUPPORTED_COMMANDS.includes(command);
  expect([...online, ...offline].map(isOffline)).toEqual([false, false, false, true, true]);
  const [nuvi, who, trips, open] = commands([
    'get Nuvi',
    'who is Nuvi',
    '下载我的行程',
    'open my trip',
  ]);
  expect([nuvi, trips]).toEqual(['DownloadAssistant', 'DownloadTripOffline']);
  // One substring rules out both download commands.
  expect([who, open].join()).not.toMatch('Download');
});
