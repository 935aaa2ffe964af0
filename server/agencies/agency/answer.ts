import type { AgencyMessage } from '@/records/agency';
import type { Backend } from '../../core/backend';
import type { TripWords } from '../../planner/words/tripWords';
import { openDepartureOf } from '../departures/groupTrip';
import { type Conversation, conversationsOf } from './conversations';
import { plansOf } from './plans';
import { agencyWith, toursOf } from './tours';

/** How long an agency takes to answer, by the backend's clock. */
const ANSWER_MS = 20_000;

/** First a trip with its price, then a group to travel with, and from then on a thank you. */
function answerTo(
  backend: Backend,
  { id, agencyId, tourId, partySize }: Conversation,
  words: TripWords,
): Omit<AgencyMessage, 'id' | 'from'> {
  const written = conversationsOf(backend).messages(id);
  const agency = agencyWith('id', agencyId)!;
  const own = written.filter(({ from }) => from === 'traveler');
  if (own.length === 1) {
    const tours = toursOf(agency);
    const named = ({ city }: { city: string }) => own[0].body.toLowerCase().includes(city);
    const tour = tours.find((one) => one.id === tourId) ?? tours.find(named) ?? tours[0];
    const plan = plansOf(backend).make(agency, tour, partySize, words.language);
    return { body: words.say('agency_plan', {}), plan };
  }
  const departure = own.length === 2 ? openDepartureOf(agencyId) : null;
  if (departure) return { body: words.say('agency_group', {}), departure };
  return { body: words.say('agency_noted', {}) };
}

export function letAgencyAnswer(backend: Backend, conversation: Conversation, words: TripWords) {
  const message = { from: 'agency', ...answerTo(backend, conversation, words) };
  conversationsOf(backend).write(conversation.id, message, ANSWER_MS);
}
