/*
 * Checks that a request lacking its place or day fails with a question, and that the traveller's
 * next words are understood as the answer. The first table only executes such requests. The second
 * group plays the whole exchange with and without a network: the failed turn is put into the
 * context as history, then the reply is matched against it.
 */
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { matchRequest } from '@/sentences/matchRequest';

import { setAskedBackFromHistory } from '../context/askedBack';
import { saveTrip } from '../offline/savedTrips.testkit';
import { executeCommandHybrid, matchCommandHybrid } from './hybridRouting';

const WHICH_PLACE = 'Which place? Say its name.';

test.each([
  ['Open', WHICH_PLACE],
  ['Directions', WHICH_PLACE],
  ['Take me there', WHICH_PLACE],
  ['Show day', 'Please specify which day you want to see'],
])('"%s" alone is asked back about', async (request, asked) => {
  const result = await executeCommandHybrid(matchRequest(request), 'online', {});
  expect(result).toMatchObject({ success: false, error: asked });
});

describe.each([true, false])('what answers "Which place?" (online: %s)', (reachable) => {
  beforeEach(async () => {
    // Set before each test, as `matchCommandHybrid` is what yields the mode that the request is
    // then executed in.
    setNetwork({ connected: reachable, reachable });
    await saveTrip({ id: 1, name: 'Rome' }, [['Colosseum']]);
  });

  async function answer(request: string, text: string) {
    const matchResult = matchRequest(request);
    // Only the mode is used from this match; "Help" merely serves to obtain it, while the command
    // comes from `matchRequest`.
    const { mode } = await matchCommandHybrid('Help', {});
    const { success, command, error } = await executeCommandHybrid(matchResult, mode, {});
    // Makes sure that the question was really asked, since the reply below only has a meaning as
    // its answer.
    expect([success, error]).toEqual([false, WHICH_PLACE]);
    // Has the shape of a history entry, because the context is rebuilt from recorded turns and not
    // from the result itself.
    const turn = { id: '1', timestamp: clock.now(), text: request, command, success, matchResult };
    setAskedBackFromHistory([turn]);
    return (await matchCommandHybrid(text, {})).match;
  }

  // Each row holds the request, the reply and the place expected from it. Articles, prepositions
  // and polite words have to go: "To the Colosseum, please" gives "Colosseum". Only the Colosseum
  // is saved as a stop beforehand, so the other places must be understood without a saved trip.
  test.each([
    ['Take me there', 'Colosseum', 'Colosseum'],
    ['Directions', 'To the Colosseum, please', 'Colosseum'],
    ['Take me to …', 'my hotel', 'hotel'],
    ['Zeig mir den Weg', 'Ins Kolosseum', 'Kolosseum'],
    ['Emmène-moi', 'à la tour Eiffel', 'tour Eiffel'],
    ['Llévame a', 'El Prado', 'Prado'],
    ['خذني إلى', 'إلى متحف اللوفر', 'متحف اللوفر'],
    ['案内して', '浅草寺です', '浅草寺'],
    ['데려다줘', '경복궁이요', '경복궁'],
    ['带我去', '去卢浮宫', '卢浮宫'],
  ])('%s: %s', async (request, text, destination) => {
    const match = await answer(request, text);
    expect(match).toMatchObject({ command: 'DirectionsToDestination', args: { destination } });
  });

  test('another request stays what it is', async () => {
    // An open question mustn't swallow a complete request: "Help" leads to its own page and isn't
    // taken for a place of that name.
    expect((await answer('Directions', 'Help')).args.page).toBe('safety');
  });
});
