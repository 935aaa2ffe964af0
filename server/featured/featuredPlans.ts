import plans from './featuredPlans.json';

export interface FeaturedPlan {
  query: string;
  creator: string;
}

/** Requests from which the server makes the trips that everyone can see. */
export const featuredPlans = (): FeaturedPlan[] => plans;
