import { useEffect, useRef, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { getCurrentPositionSafe } from '@/core/location/position';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';

import type { PickedPlace, PlaceAutocompleteProps, PlaceSuggestion } from '../place.types';
import { findPosition, suggestPlaces } from './placeService';

const PAUSE_MS = 300;
const FEWEST_CHARACTERS = 2;

export const wordsOf = ({ placePrediction: { text, structuredFormat } }: PlaceSuggestion) => ({
  text: structuredFormat?.mainText?.text ?? text?.text ?? '',
  secondaryText: structuredFormat?.secondaryText?.text,
});

type Found = { places: PlaceSuggestion[]; isEmpty?: boolean; failure?: string };
const NOTHING: Found = { places: [] };

/** Suggests places while the traveller types, and finds out where the chosen one is. */
export function usePlaceSearch(props: PlaceAutocompleteProps & { isInChina: boolean }) {
  const [found, setFound] = useState(NOTHING);
  const [isSearching, setSearching] = useState(false);
  const [isLocating, setLocating] = useState(false);
  // Each edit and each pick makes what is still on its way stale.
  const [steps] = useState(() => latest());
  const pause = useRef(() => {});
  const beforePick = useRef<string | null>(null);
  // A pick ends after a look-up, and then tells whom the form names by then.
  const current = useRef(props);
  useEffect(() => {
    current.current = props;
  });

  async function search(text: string, isCurrent: () => boolean): Promise<void> {
    const query = text.trim();
    const { searchType = 'destinations', locationBias: near, isInChina } = current.current;
    if (query.length < FEWEST_CHARACTERS) {
      setFound(NOTHING);
      return setSearching(false);
    }
    setSearching(true);
    const answer = await suggestPlaces(query, { searchType, near, isInChina }).then(
      (places): Found => ({ places, isEmpty: !places.length }),
      (error): Found => ({ places: [], failure: getNetworkErrorMessage(error) }),
    );
    if (!isCurrent()) return;
    setFound(answer);
    setSearching(false);
  }

  useEffect(() => {
    const { searchOnMount, value } = current.current;
    if (searchOnMount && value.trim()) void search(value, steps.begin());
    return () => {
      pause.current();
      steps.cancel();
    };
  }, [steps]);

  /** What is typed from here on is the traveller's own. */
  function focus(): void {
    beforePick.current = null;
  }

  function edit(text: string): void {
    const isEcho = text === beforePick.current;
    beforePick.current = null;
    // A phone may report once more what stood there before the pick.
    if (isEcho) return;
    const isCurrent = steps.begin();
    setFound(({ places }) => ({ places }));
    props.onChange(text);
    pause.current();
    pause.current = clock.after(PAUSE_MS, () => void search(text, isCurrent));
  }

  function fill(text: string): void {
    pause.current();
    beforePick.current = current.current.value;
    setFound(NOTHING);
    setSearching(false);
    current.current.onChange(text);
  }

  const tell = (place: PickedPlace) => current.current.onPlaceSelect?.(place);

  async function pick(suggestion: PlaceSuggestion): Promise<void> {
    const isCurrent = steps.begin();
    const { text, secondaryText } = wordsOf(suggestion);
    const { placeId } = suggestion.placePrediction;
    fill(text);
    if (!placeId || !props.onPlaceSelect) return;
    const position = suggestion.position ?? (await findPosition(placeId, props.isInChina));
    if (isCurrent()) tell({ text, placeId, ...position, ...(secondaryText && { secondaryText }) });
  }

  async function pickCurrentLocation(label: string): Promise<void> {
    const isCurrent = steps.begin();
    setLocating(true);
    const at = await location
      .askPermission()
      .then((may) => (may ? getCurrentPositionSafe() : null))
      .catch(() => null);
    setLocating(false);
    if (!at || !isCurrent()) return;
    fill(label);
    const { latitude, longitude } = at;
    tell({ text: label, placeId: 'current_location', latitude, longitude });
  }

  return { ...found, isSearching, isLocating, focus, edit, pick, pickCurrentLocation };
}
