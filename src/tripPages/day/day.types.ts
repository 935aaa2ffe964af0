import type { RefObject } from 'react';
import type { ScrollView } from 'react-native';

import type { StopEditHandle } from '@/itinerary/stopEdit/useStopEdit';
import type { SelectedMarker } from '@/maps/view/mapLayer.types';
import type { TripAddress } from '@/records/tripAddress';
import type { DayCardPage } from '@/trips/cardPage.types';
import type { DayProblem } from '@/trips/open/dayLoader';

import type { TripPage } from '../frame/tripPage.types';

/** What every block of a day's page is given. */
export interface DayPage extends TripPage, DayCardPage {
  address: TripAddress;
  canEdit: boolean;
  /** Its words are being written anew: what they say now is no longer true. */
  isUpdating: boolean;
  /** One of its changes waits on the phone, as the backend never takes it. */
  hasStuckEdit: boolean;
  /** Why the last look for news failed. */
  problem: DayProblem | null;
  /** Has the assistant change a stop, and says how far that is. */
  stopEdit: StopEditHandle;
  /** The stops that stand out on the map and in the list. */
  selected: SelectedMarker | null;
  /** A marker was pressed on the map, or with null let go. */
  select: (marker: SelectedMarker | null) => void;
  /** A sheet shows the stops of the marker that was pressed. */
  isMarkerOpen: boolean;
  /** Closes that sheet; its stops go on standing out. */
  closeMarker: () => void;
  /** The traveller puts the stops into another order. */
  isOrdering: boolean;
  setOrdering: (on: boolean) => void;
  /** What the page scrolls in. */
  scroll: RefObject<ScrollView | null>;
  /** The list of stops with their pictures can be folded away. */
  stopsOpen: boolean;
  setStopsOpen: (open: boolean) => void;
  /** Scrolls to a stop of that list. */
  showStop: (index: number) => void;
  /** Lets a stop stand out on the map, and scrolls there. */
  showOnMap: (index: number) => void;
  /** Each stop of the list says where it is drawn. */
  placeStop: (index: number) => (view: unknown) => void;
}
