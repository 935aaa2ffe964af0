/*
 * Plans a trip from a flight and some lines about who flies, and checks the adults, children and
 * ages that come out. Each row pairs such lines with the party expected; partyOf sets them below
 * the flight, runs planTrip and shortens its facts to the row's notation. The whole planner is
 * thus tested, not readTravellers alone.
 */
import { planTrip } from '../../planTrip';

const flight = 'TP 1352 Lisbon LIS - London LHR 9 April 2027 18:30 - 21:20';

/** "2+1 (6)": adults, children, and how old these are. */
function partyOf(said: string): string {
  // The day is fixed a month before the flight, so that no result hangs on when the tests run.
  const result = planTrip({ query: `${flight}\n${said}`, focusTags: [], today: '2027-03-10' });
  // Only a plan has facts to compare, so a refusal fails the row with its reason.
  if ('refused' in result) throw new Error(result.refused.failure_reason);
  const { no_of_adults, no_of_kids, children_ages: ages } = result.planned.facts;
  // Ages may be fewer than children: "1+2 (7)" is a girl of 7 and a baby whose age isn't said.
  return `${no_of_adults}+${no_of_kids}${ages?.length ? ` (${ages.join()})` : ''}`;
}

test.each([
  ['Passengers:\nAnna Smith (adult)\nBen Smith (adult)\nLeo Smith (child)', '2+1'],
  ['Reisende: Anna Weber, Tom Weber, Mia Weber (Kind, 6 Jahre)', '2+1 (6)'],
  ['1. SMITH/JOHN MR (ADT)\n2. SMITH/JANE MRS (ADT)\n3. SMITH/LEO MSTR (CHD)', '2+1'],
  ['Mr Ben Smith\nMrs Anna Smith\nMstr Leo Smith', '2+1'],
  ['Adult 1: Anna Smith\nChild 1: Leo Smith', '1+1'],
  ['Passengers: Anna Smith, Adult (12+); Leo Smith, Child (2-11); Zoe Smith, infant', '1+2'],
  ['Passagers : Marie Dupont (adulte), Léa Dupont (enfant, 7 ans), Tom Dupont (bébé)', '1+2 (7)'],
  ['Pasajeros\nSra. Ana Ruiz (Adulta)\nEva Ruiz (Menor)\nLeo Ruiz (niño, 4 años)', '1+2 (4)'],
  ['搭乗者：山田太郎（大人）、山田花子（大人）、山田一郎（小児 8歳）', '2+1 (8)'],
  ['乘机人\n王伟 成人\n李娜 成人\n王小明 儿童', '2+1'],
  ['탑승객: 김민수(성인), 이지은(성인), 김하늘(아동, 5세)', '2+1 (5)'],
  ['المسافرون: أحمد علي (بالغ)، سارة علي (بالغ)، يوسف علي (طفل، 6 سنوات)', '2+1 (6)'],
  // Ages, but no numbers of a list
  ['Passengers: Anna Smith (38), Ben Smith (40) and Leo Smith (6)', '2+1 (6)'],
  ['Passengers\nAnna Smith (1)\nBen Smith (2)', '2+0'],
  // Names that are words for children, and what follows them
  ['Passengers: Heung-min Son, Carl Child\nChildren under 12 need an adult.', '2+0'],
  ['Passengers\nAnna Smith\nBen Smith\nKind Regards\nTAP Air Portugal', '2+0'],
  // Who travels is counted, and the names alone don’t tell.
  ['3 travellers: 2 adults, 1 child\nPassenger names: Anna Smith, Ben Smith, Leo Smith', '2+1'],
  ['성인 2명, 소아 1명, 유아 1명', '2+2'],
  ['Erwachsene: 2, Kinder: 1 (9 Jahre)', '2+1 (9)'],
])('%s', (said, party) => expect(partyOf(said)).toBe(party));
