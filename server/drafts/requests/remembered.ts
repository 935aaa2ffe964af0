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

/** An answer with what the next message can go on from; `now` is the plan that the traveller has then. */
export const remembered = (
  { found, language, name, isInstead, plan }: Understood,
  answer: Answered,
  isDone = isInstead,
  now = plan,
): Spoken => ({
  ...answer,
  said: { read: found, language, isDone, asked: askedIn(now), ...(name && { name }) },
  ...('changes' in answer.result && { isInstead }),
});
