import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { getCurrentPositionSafe } from '@/core/location/position';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { network } from '@/platform/network/network';

import { CURRENT_LOCATION } from '../currentLocation';
import type { FieldPlace, PlaceFieldProps, PlaceSuggestion } from '../place.types';
import { findPosition, suggestPlaces } from './placeService';
import { wordsOf } from './wordsOf';

const PAUSE_MS = 300;
const FEWEST_CHARACTERS = 2;
const AIRPORT_BEFORE_CODE = /\s+(international\s+)?airport\s*(?=\([a-z]{3}\)$)/i;

export type SearchedField = PlaceFieldProps & { isInChina: boolean };

interface Found {
  /** What stood in the field. The form may put other words there, which these places don't belong to. */
  text?: string;
  places: PlaceSuggestion[];
  isEmpty?: boolean;
  failure?: string;
}
export const NOTHING: Found = { places: [] };

/** "Dubai (DXB)" for "Dubai International Airport (DXB)". */
const flightPlaceLabel = (text: string): string => text.trim().replace(AIRPORT_BEFORE_CODE, ' ');

/** Suggests places while the traveller types, and finds out where the chosen one is. */
export function createPlaceSearch(begin: SearchedField) {
  // A pick ends after a look-up, and then tells whom the form names by then.
  let field = begin;
  const store = createStateStore({ found: NOTHING, isSearching: false, isLocating: false });
  // Each edit and each pick makes what is still on its way stale.
  const steps = latest();
  let pause = () => {};
  let beforePick: string | null = null;

  async function search(text: string, isCurrent: () => boolean): Promise<void> {
    const query = text.trim();
    const { types = 'destinations', near, isInChina } = field;
    if (query.length < FEWEST_CHARACTERS)
      return store.setState({ found: NOTHING, isSearching: false });
    store.setState({ isSearching: true });
    const found = await suggestPlaces(query, { searchType: types, near, isInChina }).then(
      (places): Found => ({ text, places, isEmpty: !places.length }),
      (error): Found => ({ text, places: [], failure: getNetworkErrorMessage(error) }),
    );
    if (isCurrent()) store.setState({ found, isSearching: false });
  }

  function fill(place: FieldPlace): void {
    pause();
    beforePick = field.value.text;
    store.setState({ found: NOTHING, isSearching: false });
    field.onChange(place);
  }

  async function pick(suggestion: PlaceSuggestion): Promise<void> {
    const isCurrent = steps.begin();
    const { types, needsPosition = true, isInChina } = field;
    const { text: words, secondaryText } = wordsOf(suggestion);
    const text = types === 'flights' ? flightPlaceLabel(words) : words;
    const { placeId } = suggestion.placePrediction;
    if (!placeId) return fill({ text });
    const place = { text, placeId, ...(secondaryText && { secondaryText }) };
    if (suggestion.position || !needsPosition) return fill({ ...place, ...suggestion.position });
    fill({ text, isLocating: true });
    const position = await findPosition(placeId, isInChina);
    if (isCurrent() && field.value.text === text) field.onChange({ ...place, ...position });
  }

  /** Finds what is known by its name alone. Of several that are called so, the traveller picks one. */
  async function findNamed(name: string): Promise<void> {
    const isCurrent = steps.begin();
    await search(name, isCurrent);
    const named = store
      .getState()
      .found.places.filter((place) => wordsOf(place).text.toLowerCase() === name.toLowerCase());
    if (isCurrent() && named.length === 1) await pick(named[0]);
  }

  return {
    store,
    follow: (now: SearchedField): void => void (field = now),

    start(): () => void {
      const { searchOnMount, value } = field;
      if (searchOnMount && value.text.trim()) void findNamed(value.text);
      const forget = network.onChange(({ online }) => {
        if (online && store.getState().found.failure) void search(field.value.text, steps.begin());
      });
      return () => {
        forget();
        pause();
        steps.cancel();
      };
    },

    /** What is typed from here on is the traveller's own. */
    focus: (): void => void (beforePick = null),

    edit(text: string): void {
      const isEcho = text === beforePick;
      beforePick = null;
      // A phone may report once more what stood there before the pick.
      if (isEcho) return;
      const isCurrent = steps.begin();
      store.setState({ found: { text, places: store.getState().found.places } });
      field.onChange({ text });
      pause();
      pause = clock.after(PAUSE_MS, () => void search(text, isCurrent));
    },

    pick,

    async pickCurrentLocation(label: string): Promise<void> {
      const isCurrent = steps.begin();
      store.setState({ isLocating: true });
      const at = await location
        .askPermission()
        .then((may) => (may ? getCurrentPositionSafe() : null))
        .catch(() => null);
      store.setState({ isLocating: false });
      if (!at || !isCurrent() || field.value.text) return;
      const { latitude, longitude } = at;
      fill({ text: label, placeId: CURRENT_LOCATION, latitude, longitude });
    },
  };
}
