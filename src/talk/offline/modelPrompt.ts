import { getCommandDefinition, OFFLINE_SUPPORTED_COMMANDS } from '@/sentences/commandTable';
import type { VoiceCommandType } from '@/records/voiceCommand';

/** What the assistant chooses among. Wishes about downloads are understood without it. */
export const LLM_MATCHED_COMMANDS = OFFLINE_SUPPORTED_COMMANDS.filter(
  (command) => !command.includes('Download'),
);

const text = (maxLength: number) => ({ type: 'string', maxLength });
const form = (properties: Record<string, object>) => ({
  type: 'object',
  properties,
  required: Object.keys(properties),
  additionalProperties: false,
});

/** The form of the assistant's answer. */
export const COMMAND_SCHEMA = form({
  command: { type: 'string', enum: LLM_MATCHED_COMMANDS },
  args: form({ name: text(40), dayId: text(2) }),
});

const DESCRIPTIONS: Partial<Record<VoiceCommandType, string>> = {
  NavigateToUserTripPreferenceOverview:
    'open one of the traveler\'s own trips ("my Kyoto trip", "my trips")',
  NavigateToUserDayItinerary: 'open one day of a trip ("day 2", "the third day")',
  NavigateToDestination: 'open the page of one place: a sight, museum, restaurant or hotel',
  DirectionsToDestination: 'the way to one place ("take me to", "how do I get to")',
  DestinationAudioGuide: 'tell about one place, or play its audio guide',
  WhereAreWeGoing: 'what is planned for today or tomorrow',
  LiveTranslate: 'translate a conversation, or say something in another language',
  AnswerQuestion: 'any other question about travel',
};

const COMMAND_PROMPT_EXAMPLES: [
  said: string,
  command: VoiceCommandType,
  name?: string,
  dayId?: string,
][] = [
  ['open my Lisbon trip', 'NavigateToUserTripPreferenceOverview', 'Lisbon'],
  ['打开我的东京行程', 'NavigateToUserTripPreferenceOverview', '东京'],
  ['show day 3 of my Rome trip', 'NavigateToUserDayItinerary', 'Rome', '3'],
  ['show me the Louvre', 'NavigateToDestination', 'Louvre'],
  ['go to the Sagrada Familia', 'NavigateToDestination', 'Sagrada Familia'],
  ['take me to Shibuya Crossing', 'DirectionsToDestination', 'Shibuya Crossing'],
  ['tell me about the Colosseum', 'DestinationAudioGuide', 'Colosseum'],
  ['what are we doing tomorrow', 'WhereAreWeGoing'],
  ['how do I say thank you in Korean', 'LiveTranslate'],
  ['is the tap water safe to drink', 'AnswerQuestion'],
];

const described = Object.keys(DESCRIPTIONS) as VoiceCommandType[];
const commandLines = [...new Set([...described, ...LLM_MATCHED_COMMANDS])].map((command) => {
  const description = DESCRIPTIONS[command] ?? getCommandDefinition(command)?.description;
  return `- ${command}: ${description ?? command}`;
});

const exampleLines = COMMAND_PROMPT_EXAMPLES.map(
  ([said, command, name = '', dayId = '']) =>
    `User said: "${said}"\n${JSON.stringify({ command, args: { name, dayId } })}`,
);

export const buildCommandMatchingPrompt = (utterance: string): string =>
  [
    'You sort voice commands for a travel app: pick exactly one command that fits what the traveler said.',
    ['Commands:', ...commandLines].join('\n'),
    'Arguments:\n- name: the name of the trip or place as said, without words such as "my" or "trip"; empty when there is none\n- dayId: the number of the day in digits; empty when there is none',
    ['Examples:', ...exampleLines].join('\n'),
    'Answer with the JSON object only.',
    `User said: "${utterance}"`,
  ].join('\n\n');
