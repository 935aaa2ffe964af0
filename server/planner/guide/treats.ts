import type { Restaurant } from './places.types';

/** What people have between two sights, and which kitchens are for that. */
const treats = {
  cafe: /café|coffee|pastry|bakery|churros|baklava|afternoon tea|tea house|breakfast/i,
  icecream: /ice cream/i,
};
type Treat = keyof typeof treats;

export const isTreat = (kind: string): kind is Treat => Object.hasOwn(treats, kind);

export const serves = ({ cuisine }: Restaurant, treat: Treat): boolean =>
  treats[treat].test(cuisine);

/** Whether one has something sweet or a coffee there, and no meal. */
export const isForTreats = (place: Restaurant): boolean =>
  (Object.keys(treats) as Treat[]).some((treat) => serves(place, treat));
