import { useEffect, useRef, useState } from 'react';

import { asRecord } from '@/core/client/apiError';
import { failureOf } from '@/core/client/failure';
import { useAuth } from '@/core/session/useAuth';
import { whileCurrent } from '@/core/tools/latest';
import { useSingleFlight } from '@/core/tools/useSingleFlight';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import { useOnReturn } from '@/core/ui/useOnReturn';
import type { AgencyDeparture, JoinSource } from '@/records/departure';
import { tellNewTrip } from '@/trips/open/newTrips';

import { fetchDeparture, joinDeparture, requestSeat } from '../departureCalls';
import { markAgencyTrip } from '../usageEvents';
import { type JoinProblem, joinProblem, NOT_FOUND } from './joinProblem';

/** A departure, and what its visitor does about it. */
export function useJoining(code: string | null, source: JoinSource) {
  const { user, hasAccount, signInAsGuest } = useAuth();
  const flight = useSingleFlight();
  const [departure, setDeparture] = useState<AgencyDeparture | null>(null);
  const [problem, setProblem] = useState<JoinProblem | null>(code ? null : NOT_FOUND);
  const [isBusy, setBusy] = useState(false);
  const [hasAsked, setAsked] = useState(false);
  const [joinedTripId, setJoinedTripId] = useState<number | null>(null);
  const [loads, setLoads] = useState(0);
  const isUnanswered = useRef(false);

  // Whether one has joined already depends on who one is.
  const userId = user?.id;
  useEffect(
    () =>
      whileCurrent((isCurrent) => {
        if (!code) return;
        fetchDeparture(code).then(
          (found) => isCurrent() && setDeparture(found),
          (error) => isCurrent() && setProblem(joinProblem(error)),
        );
      }),
    [code, userId, loads],
  );
  // The agency may have answered who asked for a seat.
  useOnReturn(() => {
    if (code && departure) fetchDeparture(code).then(setDeparture, () => undefined);
  });

  function load(): void {
    if (!code) return;
    setProblem(null);
    setLoads((count) => count + 1);
  }
  useOnReconnect(() => void (problem && !departure && load()));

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
        setProblem(joinProblem(error));
        // Somebody took the last seat: now there is a list to wait on.
        if (asRecord(error).message === 'full_request') load();
      } finally {
        setBusy(false);
      }
    });

  return {
    departure,
    // Whoever is in needs not know that the page couldn't be read anew.
    problem: joinedTripId === null ? problem : null,
    isBusy,
    joinedTripId,
    // Whoever has signed in since may be in with another copy.
    tripId: departure?.membership?.user_trip_preference_id ?? joinedTripId,
    request: departure?.join_request ?? (hasAsked ? 'pending' : undefined),
    load,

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
