import { standInAnswer } from './standInAnswer';

const turn = (...sections: string[]) =>
  `<start_of_turn>user\n${sections.join('\n\n')}<end_of_turn>\n<start_of_turn>model\n`;
const field = (name: string, type: string) => ({
  type: 'object',
  properties: { [name]: { type } },
});

const EXAMPLES = [
  ['open my Lisbon trip', 'OpenTrip', 'Lisbon', ''],
  ['show day 3 of my Rome trip', 'OpenDay', 'Rome', '3'],
  ['tell me about the Colosseum', 'Guide', 'Colosseum', ''],
  ['is the tap water safe to drink', 'Question', '', ''],
].map(
  ([said, command, name, dayId]) =>
    `User said: "${said}"\n${JSON.stringify({ command, args: { name, dayId } })}`,
);

test.each([
  ['open my Kyoto trip', 'OpenTrip', 'Kyoto', ''],
  ['Show me day 2 of my Porto trip', 'OpenDay', 'Porto', '2'],
  ['tell me about the Eiffel Tower', 'Guide', 'Eiffel Tower', ''],
  ['is the food safe to eat', 'Question', '', ''],
])('"%s" is understood by the examples of the prompt', (said, command, name, dayId) => {
  const prompt = turn('Examples:\n' + EXAMPLES.join('\n'), `User said: "${said}"`);
  expect(JSON.parse(standInAnswer(prompt, {}))).toEqual({ command, args: { name, dayId } });
});

test.each([
  [turn('Is it whole?', 'Transcript: We go'), field('complete', 'boolean'), '{"complete":true}'],
  [turn('Is it?', 'Transcript: We go to'), field('complete', 'boolean'), '{"complete":false}'],
  [turn('Correct it.', 'Text: Zwei\n\nEier'), field('text', 'string'), '{"text":"Zwei\\n\\nEier"}'],
  [
    turn('Depends?', 'New message: Go'),
    field('needs_context', 'boolean'),
    '{"needs_context":false}',
  ],
  [turn('Say it again.', 'Guten Tag: hallo'), undefined, 'Guten Tag: hallo'],
  [
    turn(
      'Tell it.',
      'Day itinerary data:\n{"tripName":"Rome","dayReference":"today","destinations":[{"name":"Forum"}]}',
    ),
    undefined,
    'Rome, today: Forum. On a phone, the assistant tells more.',
  ],
])('%j is answered in its form', (prompt, schema, answer) => {
  expect(standInAnswer(prompt, schema)).toBe(answer);
});
