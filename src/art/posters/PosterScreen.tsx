/*
 * Stands at the door of the poster page: it settles who the user is, loads the few trip facts the
 * page needs, and then hands over to PosterPageView. Until both are there it shows a loading
 * state, or an invitation to sign in. A trip that can't be loaded doesn't block the page, which
 * then runs with an empty name and no days.
 */
import { openSignIn } from '@/account/signIn/openSignIn';
import { tripApi } from '@/core/client/tripApi';
import { useLoaded } from '@/core/client/useLoaded';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { useAuth } from '@/core/session/useAuth';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { Screen } from '@/core/ui/Screen';
import type { Place } from '@/records/trip';
import { mapPositionOf, type Position } from '@/trips/facts/position';
import { onePointADay } from '@/trips/facts/tripRoute';

import { posterDoorTexts } from './posterDoorTexts';
import type { PosterDay } from './posterPage.types';
import { PosterPageView } from './PosterPageView';

interface Props {
  tripId: number;
  firstDay: number | null;
}

interface TripFacts {
  name: string;
  way: Position[];
  days: PosterDay[];
}

/**
 * One constant object, so a failed load gives the same value on each render.
 */
const UNKNOWN: TripFacts = { name: '', way: [], days: [] };

/**
 * Places without a usable position are left out, so a way can have fewer points than there are
 * places.
 */
const wayOf = (places: readonly Place[]): Position[] =>
  places.flatMap((place) => mapPositionOf(place) ?? []);

/**
 * The trip's way takes the route through onePointADay, while a day's way uses all its destinations
 * that have a position.
 */
async function readFacts(id: number, userId: number): Promise<TripFacts> {
  const trip = await tripApi.getTrip({ id, type: 'user_trip', userId });
  // The index falls back from day_index to day_number to the place in the list, counted from 1: a
  // first day with neither gets 1. Because of ?? an index of 0 would be kept.
  const days = (trip.day_itineraries ?? []).map((day, i) => ({
    id: day.id,
    day_index: day.day_index ?? day.day_number ?? i + 1,
    way: wayOf(day.destinations ?? []),
  }));
  return { name: trip.name ?? '', way: wayOf(onePointADay(trip.route ?? [])), days };
}

/** The trip's name and days. Without them there are posters of the whole trip all the same. */
function useTripFacts(id: number, userId: number | undefined): TripFacts | undefined {
  // Null holds the request back until there is a user, and the user's id in the key loads again
  // when someone else signs in.
  const load = userId ? () => readFacts(id, userId) : null;
  const { data, error } = useLoaded(load, [id, userId]);
  // Undefined means still loading. Data comes before an error, and an error turns into UNKNOWN so
  // that the wait ends.
  return data ?? (error ? UNKNOWN : undefined);
}

/** Posters that a traveller makes of a trip or of one day. */
export function PosterScreen({ tripId, firstDay }: Props) {
  const t = useTexts(posterDoorTexts, commonTexts);
  const signIn = useTexts(signInReasonTexts);
  const { user, isLoading } = useAuth();
  const trip = useTripFacts(tripId, user?.id);
  // PosterPageView takes firstDay as the start value of its state, so it is mounted only when the
  // facts are there.
  if (user && trip)
    return <PosterPageView userId={user.id} tripId={tripId} firstDay={firstDay} trip={trip} />;
  // A user without facts is still waiting for the trip, and isLoading means the session isn't
  // settled. Sign-in is offered when neither holds, so it doesn't flash up while the session is
  // being read.
  return (
    <Screen back title={t('trip_summary_generator.page_title')}>
      {user || isLoading ? (
        <LoadingOverlay message={t('common.loading')} />
      ) : (
        <EmptyState
          icon="image"
          title={signIn('signInReason.styled_map')}
          action={{
            title: t('common.sign_in'),
            onPress: () => openSignIn({ reason: 'styled_map' }),
          }}
        />
      )}
    </Screen>
  );
}
