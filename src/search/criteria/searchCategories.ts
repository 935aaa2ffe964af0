import type { IconName } from '@/core/ui/iconPaths';

import type { searchTexts } from './searchTexts';

interface Category {
  id: string;
  icon: IconName;
  /** Its texts end with it. */
  title: Extract<keyof typeof searchTexts.rows, `search.title.${string}`>;
  label: Extract<keyof typeof searchTexts.rows, `search.tab.${string}`>;
}

/** The form for tours of local agencies isn't offered yet. Their results open by link. */
const PACKAGE_SEARCH_ENABLED: boolean = false;

const categories = [
  {
    id: 'packages',
    icon: 'compass',
    title: 'search.title.packages',
    label: 'search.tab.packages',
  },
  {
    id: 'activities',
    icon: 'ticket',
    title: 'search.title.activities',
    label: 'search.tab.activities',
  },
  { id: 'hotels', icon: 'hotel', title: 'search.title.hotels', label: 'search.tab.hotels' },
  { id: 'cruise', icon: 'boat', title: 'search.title.cruise', label: 'search.tab.cruise' },
  { id: 'flights', icon: 'plane', title: 'search.title.flights', label: 'search.tab.flights' },
  { id: 'car', icon: 'car', title: 'search.title.car_rental', label: 'search.tab.car_rental' },
  {
    id: 'restaurants',
    icon: 'restaurant',
    title: 'search.title.restaurants',
    label: 'search.tab.restaurants',
  },
] as const satisfies Category[];

export type SearchCategory = (typeof categories)[number];

/** What can be searched for, in the order in which it is offered. The first is shown at first. */
export const searchCategories: readonly SearchCategory[] = categories.filter(
  ({ id }) => id !== 'packages' || PACKAGE_SEARCH_ENABLED,
);

/** Backends and requests in words know of more than this version of the app. */
export const categoryOf = (id: string | undefined): SearchCategory | undefined =>
  searchCategories.find((category) => category.id === id);
