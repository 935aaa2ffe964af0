import type { Plan } from '../plan';
import type { Answered, Said, Spoken, Understood } from './message';

const askedIn = ({ days }: Plan): Said['asked'] =>
  Object.fromEntries(
    days.flatMap(({ id, content }) => (content.asked ? [[id, content.asked]] : [])),
  );

/** The plan with what the traveller has said before of the hours of its days. */
export const withAsked = (plan: Plan, last?: Said): Plan => ({
  ...plan,
  days: plan.days.map((day) => {
    const asked = last?.asked?.[day.id];
    return asked ? { ...day, content: { ...day.content, asked } } : day;
  }),
});

/** What a message throws out by its name, and those before it did. */
function unwantedIn({ found, last }: Pick<Understood, 'found' | 'last'>): string[] {
  const orders = 'orders' in found ? found.orders : [];
  const gone = orders.flatMap((order) =>
    order.do === 'drop' ? order.what : order.do === 'put' ? (order.instead ?? []) : [],
  );
  const keys = gone.flatMap((what) =>
    typeof what === 'object' && 'place' in what ? what.place.key : [],
  );
  return [...new Set([...(last?.unwanted ?? []), ...keys])];
}

/** An answer with what the next message can go on from; `now` is the plan that the traveller has then. */
export const remembered = (
  message: Understood,
  answer: Answered,
  isDone = message.isInstead,
  now = message.plan,
): Spoken => {
  const { found, language, name, isInstead } = message;
  const [asked, unwanted] = [askedIn(now), unwantedIn(message)];
  return {
    ...answer,
    said: { read: found, language, isDone, asked, unwanted, ...(name && { name }) },
    ...('changes' in answer.result && { isInstead }),
  };
};
