/*
 * Turns the featured plans into trips with a share link and describes them for the app. Each plan
 * has an account of its own, and that account's first trip is the plan's trip, so a request plans
 * those that are missing and reuses the others. Names, regions and costs are worked out per
 * request, as they depend on locale and currency.
 */
import type { FeaturedTrip } from '../../src/records/trip';
import { accountsOf } from '../accounts/accounts';
import type { Backend } from '../core/backend';
import { deskOf } from '../trips/tripDesk';
import { tripCost } from '../planner/days/tripCost';
import { tripWords } from '../planner/words/tripWords';
import { nameFor } from '../trips/nameFor';
import { regionFor } from '../trips/regionFor';
import { setPublic, sharingOf } from '../trips/sharing';
import { tripsOf, type StoredTrip } from '../trips/trips';
import { featuredPlans, type FeaturedPlan } from './featuredPlans';

const PHOTOS = 5;

/** The public trip of a featured plan. It is planned when it is first asked for. */
function tripOf(backend: Backend, { query, creator }: FeaturedPlan): StoredTrip | null {
  const accounts = accountsOf(backend);
  // The query identifies the account, so finding the trip again rests on its wording. A reworded
  // query belongs to another account and gets a new trip.
  const account = accounts.signIn('featured', { subject: query, email: null, name: creator });
  const known = tripsOf(backend).ofOwner(account.id, 'user_trip')[0];
  if (known) return known;

  // The app meets trips that count their days from 0 as well, and these are never edited.
  const planned = deskOf(backend).startEarlier({ query }, account.id, {
    firstDay: 0,
  });
  // Making the trip public comes last. If no trip could be planned, null leads to the plan being
  // left out of the list.
  return planned ? setPublic(backend, planned, true) : null;
}

export function featuredTrips(backend: Backend, currency: string, locale: string): FeaturedTrip[] {
  const words = tripWords(locale);
  return featuredPlans().flatMap((plan) => {
    const trip = tripOf(backend, plan);
    // An empty array vanishes in flatMap, so one plan that fails doesn't spoil the rest.
    if (!trip?.shareToken) return [];
    const name = nameFor(trip, words) ?? '';
    const { no_of_days, focus_tags } = trip.record;
    // Without a number of travellers one adult is assumed. Adults and children together are what
    // the cost is reckoned for.
    const adults = trip.record.no_of_adults ?? 1;
    const children = trip.record.no_of_kids ?? 0;
    const days = tripsOf(backend)
      .days(trip.id)
      .map(({ record }) => record);
    // Takes the first photo of each stop, and stops without one drop out. Repeated addresses are
    // removed before the cut to five, so that they don't use up places.
    const photos = days
      .flatMap(({ destinations }) => destinations ?? [])
      .flatMap((stop) => stop.photos_with_attribution?.[0]?.url ?? []);
    const sharing = sharingOf(trip);
    return {
      id: trip.id,
      trip: {
        name,
        region: regionFor(trip.record, words) ?? '',
        no_of_days: no_of_days ?? 0,
        focus_tags: focus_tags ?? [],
      },
      preference: {
        name,
        share_token: trip.shareToken,
        no_of_adults: adults,
        no_of_kids: children,
        views_count: sharing.views_count ?? 0,
        likes_count: sharing.likes_count ?? 0,
      },
      cost_estimation: tripCost(days, currency, adults + children),
      user: { full_name: plan.creator, avatar_url: null, avatar_thumbnail_url: null },
      photos: [...new Set(photos)].slice(0, PHOTOS),
    };
  });
}
