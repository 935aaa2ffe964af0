import type { Diet } from '../words/lexicon';
import type { Restaurant } from './places.types';

const meat =
  'meats?|beef|steaks?|steakhouse|veal|lamb|mutton|kid(?! )|duck|goose|chicken|pigeon|rabbit|liver|tripe|oxtail|ribs|roasts?|grill|barbecue|burgers?|meatballs?|kebabs?|kababs?|souvlaki|skewers|yakitori|sukiyaki|schnitzel|croquettes|carpaccio|bourguignon|cutlets?';
const pork =
  'pork|ham|bacon|boar|sausages?|currywurst|hot dogs?|bifanas|francesinha|tonkatsu|carbonara|amatriciana|cured meat';
const shellfish =
  'seafood|shellfish|oysters?|prawns?|shrimps?|crabs?|crayfish|lobster|langoustines?|clams?|cockles|octopus|squid|eel';
const fish =
  'fish|sushi|cod|mackerel|sea bass|anchovies|trout|char|halibut|goby|salmon|tuna|sardines|shark';
const dairy = 'cheese|cheesy|cheesecake|cream|butter|milk|yoghurt|eggs?|omelette|honey|pizza|toast';
const drinks = 'wine bar|beer hall|beer garden|brewery|brewery pub|pub|wine tavern';
const wheat =
  'pizza|pasta|noodles?|ramen|udon|soba|dumplings?|wontons?|buns?|bread|sandwich(?:es)?|pies?|toast|pitta|bakery|burgers?|schnitzel|strudel|tempura|cannelloni|tagliatelle|cavatelli|churros';

const words = (...sources: string[]) => new RegExp(`\\b(?:${sources.join('|')})\\b`, 'i');

/** What the guide's words say of a kitchen: that it cooks for them, or that it lives from what they don't eat. */
const kitchens: Record<Diet, { fits: RegExp; fails: RegExp } | null> = {
  vegetarian: {
    fits: words('vegetarian', 'vegan', 'falafel', 'koshary', 'without meat'),
    fails: words(meat, pork, shellfish, fish),
  },
  vegan: {
    fits: words('vegan', 'falafel', 'koshary'),
    fails: words(meat, pork, shellfish, fish, dairy),
  },
  halal: { fits: words('halal', 'muslim', 'no alcohol'), fails: words(pork, drinks) },
  kosher: { fits: words('kosher'), fails: words(pork, shellfish) },
  gluten_free: { fits: words('gluten-free'), fails: words(wheat) },
  // It may be anything.
  allergy: null,
};

/** Whether a text of the guide about food is of use to somebody who eats like this. */
export const suitsDiets = (text: string, diets: Diet[] = []) =>
  diets.every((diet) => {
    const kitchen = kitchens[diet];
    return !kitchen || kitchen.fits.test(text) || !kitchen.fails.test(text);
  });

const textOf = ({ cuisine, summary }: Restaurant) => `${cuisine}. ${summary}`;

export const feeds = (restaurant: Restaurant, diets?: Diet[]) =>
  suitsDiets(textOf(restaurant), diets);

/** The guide says so itself. */
export const cooksFor = (restaurant: Restaurant, diets: Diet[] = []) =>
  diets.length > 0 && diets.every((diet) => kitchens[diet]?.fits.test(textOf(restaurant)));
