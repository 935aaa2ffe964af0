import type { ReactNode } from 'react';

/** Where the results of a search are shown, with all that is needed to show them. */
export interface ResultsRoute {
  pathname: `/search/${string}-results`;
  params: Record<string, string>;
}

/** What the form of each category is given. */
export interface SearchFormProps {
  title: string;
  /** The way to the other categories. */
  categories?: ReactNode;
  /** The sheet around it has a title and a frame of its own. */
  inSheet?: boolean | 'tall';
  /** What is known already. The form begins with it. */
  address: Partial<Record<string, string>>;
  /** The traveller has asked for results: the search is made as soon as all is known. */
  isAsked: boolean;
  onFound: (results: ResultsRoute) => void;
}
