import { useRef, useState } from 'react';

import { asRecord } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { useFresh } from '@/core/client/useFresh';
import { useAuth } from '@/core/session/useAuth';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import type { JoinSource } from '@/records/departure';
import { tellNewTrip } from '@/trips/open/newTrips';

import { fetchDeparture, joinDeparture, requestSeat } from '../departureCalls';
import { markAgencyTrip } from '../usageEvents';
import { type JoinProblem, joinProblem, NOT_FOUND } from './joinProblem';

/** A departure, and what its visitor does about it. */
export function useJoining(code: string | null, source: JoinSource) {
  const { user, hasAccount, signInAsGuest } = useAuth();
  const flight = useSingleFlight();
  const [problem, setProblem] = useState<JoinProblem | null>(code ? null : NOT_FOUND);
  const [isBusy, setBusy] = useState(false);
  const [hasAsked, setAsked] = useState(false);
  const [joinedTripId, setJoinedTripId] = useState<number | null>(null);
  const isUnanswered = useRef(false);

  // Whether one has joined already depends on who one is, and the agency may answer who asked for a seat.
  const load = code ? () => fetchDeparture(code) : null;
  const { data: departure, error, retry, change } = useFresh(load, [code, user?.id]);

  async function enter(tripId: number): Promise<void> {
    setJoinedTripId(tripId);
    await markAgencyTrip(tripId).catch((error) =>
      console.warn('[Departures] The trip is not known as an agency’s yet:', error),
    );
  }

  /** After a lost answer, a refusal may mean that one is in: the code is used, and by oneself. */
  async function hasHappened(to: string, error: unknown): Promise<boolean> {
    const wasUnanswered = isUnanswered.current;
    isUnanswered.current = failureOf(error).kind !== 'refused';
    if (!wasUnanswered || isUnanswered.current) return false;
    const now = await fetchDeparture(to).catch(() => null);
    const tripId = now?.membership?.user_trip_preference_id;
    if (tripId) {
      tellNewTrip();
      await enter(tripId);
    } else if (now?.join_request === 'pending') setAsked(true);
    else return false;
    return true;
  }

  /** Whoever has no account gets a guest's. */
  const act = (work: (code: string) => Promise<void>) =>
    flight.run(async () => {
      if (!code) return;
      setBusy(true);
      setProblem(null);
      try {
        if (!hasAccount) await signInAsGuest();
        await work(code);
      } catch (error) {
        if (await hasHappened(code, error)) return;
        // Somebody took the last seat: now there is a list to wait on.
        const isFull = asRecord(error).message === 'full_request';
        const now = isFull && (await fetchDeparture(code).catch(() => null));
        if (now) change(() => now);
        else setProblem(joinProblem(error));
      } finally {
        setBusy(false);
      }
    });

  return {
    departure,
    // Who sees the page needs not know that it couldn't be read anew.
    problem: problem ?? (error && !departure ? joinProblem(error) : null),
    isBusy,
    joinedTripId,
    // Whoever has signed in since may be in with another copy.
    tripId: departure?.membership?.user_trip_preference_id ?? joinedTripId,
    request: departure?.join_request ?? (hasAsked ? 'pending' : undefined),
    retry,

    join: (pass: string, childrenAges: number[]) =>
      act(async (to) => {
        const tripId = await joinDeparture(to, source, {
          ...(departure?.join_mode === 'codes' && { guestCode: pass }),
          ...(departure?.join_mode === 'roster' && { contact: pass }),
          ...(departure?.children?.allowed && { childrenAges }),
        });
        await enter(tripId);
      }),

    askForSeat: () =>
      act(async (to) => {
        await requestSeat(to);
        setAsked(true);
      }),
  };
}

export type Joining = ReturnType<typeof useJoining>;
