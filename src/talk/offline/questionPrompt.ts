import { userTurn } from '@/assistant/prompts';

export interface TripContext {
  regions: string[];
}

interface Task {
  role: string;
  task: string;
  rules: string[];
}

const PHRASE_REQUEST =
  /how (do|can|should) (i|you|we) (say|ask|tell|order|request)|how to (say|ask|tell|order|request)|i(['’]m| am) (allergic|vegetarian|vegan|diabetic|lactose)|(survival|useful|basic) phrases/;
const ETIQUETTE =
  /tip|etiquette|custom|cultur|rude|polite|taboo|appropriate|dress code|shoes|remove|bow/;

const PHRASE: Task = {
  role: 'You are a travel language assistant.',
  task: 'Give the phrase that the traveler asks for in the local language of the destination.',
  rules: [
    'Write the phrase in the local language',
    'Add how to pronounce it, in parentheses',
    'Add what it means in English if that is not obvious',
    'Write one to three lines at most',
    'If it is unclear which language is spoken there, take the likeliest one from the context',
  ],
};

const CUSTOMS: Task = {
  role: 'You are a cultural travel guide.',
  task: 'Give one short practical tip that answers the question.',
  rules: [
    'Write two or three sentences',
    'Give advice that the traveler can use at once',
    'Be specific: say what to do and, where it matters, what to avoid',
  ],
};

const ANY: Task = {
  role: 'You are a helpful travel assistant.',
  task: 'Answer the question concisely.',
  rules: [
    'Write two to four sentences for a simple question',
    'Use natural, conversational language',
    'Give specific, practical advice',
    'If you are not sure, say so briefly instead of guessing',
  ],
};

function taskFor(question: string): Task {
  const text = question.toLowerCase();
  if (PHRASE_REQUEST.test(text)) return PHRASE;
  return ETIQUETTE.test(text) ? CUSTOMS : ANY;
}

export function buildOfflineQAPrompt(
  question: string,
  trip?: TripContext | null,
  summary?: string,
): string {
  const { role, task, rules } = taskFor(question);
  const where = trip?.regions.length
    ? `The traveler is visiting: ${trip.regions.join(', ')}. `
    : '';
  const before = summary?.trim()
    ? `Conversation so far: ${summary.trim()} Answer in that context. `
    : '';
  return userTurn(
    `${role} ${where}${before}${task}`,
    `RULES:\n${rules.map((rule) => `- ${rule}`).join('\n')}\n\nQuestion: ${question}`,
  );
}
