let asked: number | null = null;

/** Has My Trips point out this trip when the traveller comes back to it. */
export function requestTripCardFocus(tripId: number): void {
  asked = tripId;
}

export function consumeTripCardFocus(): number | null {
  const tripId = asked;
  asked = null;
  return tripId;
}
