/*
 * Checks that the ideas offered to a traveller can be said back and carried out, in each language.
 * An unclear message brings up the ideas, and each is then sent as the next message along with
 * what was said before. A second test asks vaguely for a change and expects the same ideas in the
 * reply.
 */
import { tripWords } from '../planner/words/tripWords';
import { planner } from '../testing/plannedTrip';
import { answerChange } from './answer';
import { ideasFor } from './ideas';
import { told } from './read/told';
import { languageCodes } from './read/words/wordsOf';

const { planned, close } = planner();
afterAll(close);

const work = (query: string, now?: { date: string; minutes: number }) => {
  const { days, telling } = planned(query);
  // New rows count up from a high number, away from small row numbers in the planned days.
  let row = 1_000_000;
  return {
    plan: { days },
    telling: { ...telling, now },
    today: now?.date ?? '2027-03-01',
    newRow: () => (row += 1),
  };
};

describe.each([
  ['a town', work('Lisbon, 4 days from 2 May 2027')],
  ['two towns', work('Rome and Florence, 7 days from 3 May 2027')],
  ['a single day', work('A day in Vienna on 8 June 2027')],
  [
    'on the third day',
    work('Paris, 4 days from 7 June 2027', { date: '2027-06-09', minutes: 600 }),
  ],
])('%s', (_, trip) => {
  test.each(languageCodes)('who says one of the ideas gets it, in %s', (language) => {
    const words = tripWords(language);
    const ask = (message: string, last?: ReturnType<typeof answerChange>['said']) =>
      answerChange({ ...trip, words, message, last, now: 0 });
    // A word without meaning here, to get the reply that lists the ideas.
    const unclear = ask('Zorblat');
    const ideas = ideasFor({ ...trip, words });
    expect(ideas.length).toBeGreaterThan(1);
    expect(unclear.reply).toContain(words.choice(ideas));
    for (const idea of ideas) {
      const { result, said } = ask(idea, unclear.said);
      // Takes the last number in the idea as its day, so an earlier number in the sentence doesn't
      // count.
      const [day] = /\d+(?=\D*$)/.exec(idea)!;
      // The idea stands on both sides so that a failure shows which one it was.
      expect([idea, told(said!)]).toEqual([idea, expect.stringMatching(`on ${day}$`)]);
      expect([idea, result]).toEqual([idea, expect.objectContaining({ plan: expect.anything() })]);
    }
  });
});

test.each([
  ['en', 'I’m tired, can we drop something?'],
  ['fr', 'Je suis fatigué, on peut enlever quelque chose ?'],
  ['ko', '피곤한데 뭐 하나 뺄 수 있어?'],
])(
  'who asks for any change gets ideas, and no answer from the guide, in %s',
  (language, request) => {
    const trip = work('Lisbon, 4 days from 2 May 2027');
    const words = tripWords(language);
    const { reply } = answerChange({ ...trip, words, message: request, now: 0 });
    expect(reply).toContain(words.choice(ideasFor({ ...trip, words })));
  },
);
