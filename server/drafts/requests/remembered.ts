import { isDone as isSame } from '../doing/isDone';
import { standingOf } from '../orders/apply/found';
import type { Read } from '../orders/order';
import type { Plan } from '../plan';
import type { Answered, Said, Spoken, Understood } from './message';
import { withClimb } from './remarks/climbLeft';
import { cameOf } from './wishes/asItStood';
import { dietsIn } from './wishes/eatingSaid';
import { isOneOfNamed } from './wishes/oneOfNamed';
import { unwantedIn } from './wishes/thrownOut';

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

/** "The gallery on any day but Wednesday", and then "lunch near there": on the day on which it is by now. */
function onItsDay({ on, ...found }: Read, now: Plan, base: Plan): Pick<Read, 'on'> {
  const order = 'orders' in found ? found.orders.at(-1) : undefined;
  const [said] = order?.do === 'put' && order.days?.length !== 1 ? order.what : [];
  const isKind = typeof said === 'object' && 'kind' in said;
  const [what] = isKind ? cameOf(said, now, base) : [said];
  const place = typeof what === 'object' && 'place' in what ? what.place : null;
  const stands = place && standingOf(now, place);
  return stands ? { on: [stands.at] } : { ...(on && { on }) };
}

/** An answer with what the next message can go on from; `now` is the plan that the traveller has then. */
export const remembered = (
  message: Understood,
  answer: Answered,
  isDone = message.isInstead,
  now = message.plan,
): Spoken => {
  const { found, facts, language, name, isInstead } = message;
  const [asked, unwanted] = [askedIn(now), unwantedIn(message, now)];
  const read = { ...found, ...onItsDay(found, now, message.base) };
  const diets = [...new Set([...(message.last?.diets ?? []), ...dietsIn(message.text)])];
  const said = {
    read,
    language,
    isDone,
    asked,
    unwanted,
    ...(isSame(answer.reply, message.words) && { isSo: true as const }),
    ...(name && { name }),
    ...(isOneOfNamed(message) && { named: message.last!.named }),
    ...(facts.length && { facts }),
    ...(diets.length && { diets }),
  };
  return {
    ...answer,
    said: withClimb(said, message, now),
    ...('changes' in answer.result && { isInstead }),
  };
};
