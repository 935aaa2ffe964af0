/** Which trip, perhaps as an address from outside the app names it. */
export interface StreetTrip {
  type?: string | null;
  id?: number | string | null;
}

/** A shared trip has no street file of its own. */
export const roadGraphSupported = (type?: string | null): type is 'user_trip' | 'trip' =>
  type === 'user_trip' || type === 'trip';

/** The trip's name among the street files; null when there can be no file for it. */
export const streetKeyOf = ({ type, id }: StreetTrip): string | null =>
  roadGraphSupported(type) && /^[1-9]\d{0,15}$/.test(String(id)) ? `${type}:${id}` : null;
