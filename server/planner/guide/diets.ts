import type { Diet } from '../words/lexicon';
import { cityOf } from './places';
import type { Restaurant, Sight } from './places.types';

const meat =
  'meats?|beef|steaks?|steakhouse|veal|lamb|mutton|kid(?! )|duck|goose|chicken|pigeon|rabbit|liver|tripe|oxtail|ribs|roasts?|grill|barbecue|burgers?|meatballs?|kebabs?|kababs?|souvlaki|skewers|yakitori|sukiyaki|schnitzel|croquettes|pastrami|al pastor|game|carpaccio|bourguignon|cutlets?';
const pork =
  'pork|pigs?|trotters?|offal|tripe|ham|bacon|boar|sausages?|currywurst|hot dogs?|bifanas|francesinha|tonkatsu|carbonara|amatriciana|cured meat';
const shellfish =
  'seafood|shellfish|oysters?|prawns?|shrimps?|crabs?|crayfish|lobster|langoustines?|clams?|cockles|octopus|squid|eel';
const fish =
  'fish|stockfish|sushi|cod|mackerel|sea bass|anchovies|trout|char|halibut|goby|salmon|tuna|sardines|shark|sole';
const nuts =
  'nuts?|nutty|peanuts?|almonds?|hazelnuts?|walnuts?|pistachios?|cashews?|satay|baklava|pesto|pad thai|marzipan';
const eggs = 'eggs?|omelette|okonomiyaki|carbonara|pancakes?|custard|mayonnaise';
const beef = 'beef|steaks?|steakhouse|veal|oxtail|burgers?|sukiyaki|bourguignon';
const milk = 'cheese|cheesy|cheesecake|cream|butter|milk|yoghurt|pizza|mozzarella|cacio';
const beer = 'beer hall|beer garden|brewery|brewery pub|pub';
const drinks = `wine bar|wine tavern|${beer}`;
const wheat =
  'pizza|pasta|flatbread|rolls?|bitterballen|delicatessen|deli|noodles?|ramen|udon|soba|dumplings?|wontons?|buns?|bread|sandwich(?:es)?|pies?|toast|pitta|bakery|burgers?|schnitzel|strudel|tempura|cannelloni|tagliatelle|cavatelli|churros';

const words = (...sources: string[]) => new RegExp(`\\b(?:${sources.join('|')})\\b`, 'i');

/** No kitchen says of itself that it does without. */
const nobody = /(?!)/;

/** What the guide's words say of a kitchen: that it cooks for them, or that it lives from what they don't eat. */
const kitchens: Record<Diet, { fits: RegExp; fails: RegExp } | null> = {
  vegetarian: {
    fits: words('vegetarian', 'vegan', 'falafel', 'koshary', 'without meat'),
    fails: words(meat, pork, shellfish, fish, 'paella'),
  },
  vegan: {
    // Who cooks without meat also knows how to do it without milk.
    fits: words('vegan', 'vegetarian', 'falafel', 'koshary'),
    fails: words(meat, pork, shellfish, fish, 'paella', milk, eggs, 'honey', 'toast'),
  },
  halal: { fits: words('halal', 'muslim', 'no alcohol'), fails: words(pork, drinks) },
  kosher: { fits: words('kosher'), fails: words(pork, shellfish) },
  gluten_free: { fits: words('gluten-free'), fails: words(wheat, beer) },
  // It may be anything.
  allergy: null,
  fish: { fits: nobody, fails: words(shellfish, fish, 'paella', 'tempura', 'pad thai') },
  nuts: { fits: nobody, fails: words(nuts) },
  milk: { fits: nobody, fails: words(milk) },
  eggs: { fits: nobody, fails: words(eggs) },
  pork: { fits: words('halal', 'kosher'), fails: words(pork) },
  beef: { fits: nobody, fails: words(beef) },
  wheat: { fits: words('gluten-free'), fails: words(wheat, beer) },
  alcohol: { fits: words('no alcohol'), fails: words(drinks) },
};

const bars = words('bars?', 'pubs?', 'beer');
const tastings = words('tastings?', 'brewery', 'black beer', 'distillery', 'whiske?y');

/** Whether one comes to a sight for drinks that somebody doesn't have. Museums of art stand in old breweries. */
export function isForDrinks({ kind, tags, name, summary }: Sight, diets: Diet[] = []): boolean {
  if (!diets.includes('alcohol') && !diets.includes('halal')) return false;
  const text = `${name}. ${summary}`;
  return kind === 'nightlife'
    ? bars.test(text)
    : tags.includes('foodie_experiences') && tastings.test(text);
}

/** Whether a text of the guide about food is of use to somebody who eats like this. */
export const suitsDiets = (text: string, diets: Diet[] = []) =>
  diets.every((diet) => {
    const kitchen = kitchens[diet];
    return !kitchen || kitchen.fits.test(text) || !kitchen.fails.test(text);
  });

/** Where meat is halal as a rule. */
const muslim = ['AE', 'EG', 'MA', 'TR'];

const textOf = ({ name, cuisine, summary }: Restaurant) => `${name}. ${cuisine}. ${summary}`;

export const feeds = (restaurant: Restaurant, diets?: Diet[]) =>
  suitsDiets(textOf(restaurant), diets);

/** The guide says so itself. */
export const cooksFor = (restaurant: Restaurant, diets: Diet[] = []) =>
  diets.length > 0 &&
  diets.every(
    (diet) =>
      kitchens[diet]?.fits.test(textOf(restaurant)) ||
      (diet === 'halal' &&
        muslim.includes(cityOf(restaurant.id)?.country_code ?? '') &&
        feeds(restaurant, [diet])),
  );
