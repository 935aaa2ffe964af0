import type { Step } from '../net/listen';
import type { NamedPlace } from '../placeNames';
import { says, type Token } from '../token';

/** "Something cheaper than the palace", "swap the museum for something lighter": -1 where nothing that they see goes. */
function sightGone([deed, what]: Step[], message: Token[]): number {
  const since = message.findLastIndex(({ is }) => is === '|');
  const own = message.slice(since + 1).filter(({ is }) => is !== '-');
  const isAnyhow =
    deed === 'eat' && (typeof what === 'string' || message[what as number]?.value === 'light');
  const old = own.find(
    ({ is, value }, at) =>
      is === 'place' &&
      !(value as NamedPlace).kinds.includes('table') &&
      /^(?:instead|than|swap)$/.test(own[at - 1]?.is ?? ''),
  );
  return old && isAnyhow && !says(own, 'meal', 'tables') ? message.indexOf(old) : -1;
}

/** "두부 말고 소바", "soba instead of tofu", "I prefer soba to tofu": they have had enough of the tofu. */
export function dishMeant(steps: Step[], message: Token[]): Step[] {
  const [deed, what] = steps;
  const gone = sightGone(steps, message);
  if (gone >= 0) return ['put', 'stop', 'instead', gone];
  const isOld = (at: number) => {
    const isSaid = ({ is }: Token) => is !== '-';
    const before = message.slice(0, at).findLast(isSaid)?.is;
    return (
      before === 'instead' ||
      before === 'than' ||
      (before === 'to' && says(message, 'rather')) ||
      message.slice(at + 1).find(isSaid)?.is === '<instead'
    );
  };
  if (deed !== 'eat' || typeof what !== 'number' || !isOld(what)) return steps;
  const since = message.findLastIndex(({ is }) => is === '|');
  const others = message.flatMap(({ is }, at) =>
    at > since && at !== what && is === 'dish' && !isOld(at) ? at : [],
  );
  return others.length === 1 ? steps.with(1, others[0]!) : steps;
}
