/*
 * Draws the list under a place field from its props alone: a row for the phone's own whereabouts
 * when `here` has words, then the suggestions in the order given, with a press handing the
 * suggestion or the label back to the caller.
 */
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import type { PlaceSuggestion } from './place.types';
import { wordsOf } from './search/wordsOf';

type Props = {
  places: PlaceSuggestion[];
  /** Words for where the phone is, when that is offered. */
  here?: string;
  /**
   * Shows on the `here` row only; the suggestions can still be pressed meanwhile.
   */
  isLocating: boolean;
  onPick: (place: PlaceSuggestion) => void;
  onPickHere: (label: string) => void;
};

export const PlaceSuggestions = ({ places, here, isLocating, onPick, onPickHere }: Props) => (
  <RowGroup>
    {here && <Row icon="locate" title={here} busy={isLocating} onPress={() => onPickHere(here)} />}
    {places.map((place, i) => {
      const { text, secondaryText } = wordsOf(place);
      return (
        <Row
          key={place.placePrediction.placeId ?? i}
          icon="pin"
          title={text}
          text={secondaryText}
          onPress={() => onPick(place)}
        />
      );
    })}
  </RowGroup>
);
