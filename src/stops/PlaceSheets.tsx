import { OwnPlaceSheet } from './OwnPlaceSheet';
import type { ModeProps } from './placing';
import { PlacingSheet } from './PlacingSheet';

/** The sheets for places of a day. They need no map: a day may have no stop that stands on one yet. */
export const PlaceSheets = ({ page }: Pick<ModeProps, 'page'>) => (
  <>
    <PlacingSheet page={page} />
    <OwnPlaceSheet page={page} />
  </>
);
