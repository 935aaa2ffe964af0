import { fetchAddressLocation } from './addressLocation';
import { getKickoffLocation, type StartPoint } from './kickoffLocation';
import { reverseGeocodeSafe } from './reverseGeocode';

async function cityAt(position: StartPoint | null): Promise<unknown> {
  if (position) return (await reverseGeocodeSafe(position.latitude, position.longitude))?.city;
  return (await fetchAddressLocation())?.city;
}

/** The city that a traveller is in, or that a position lies in. Empty when nobody knows. */
export async function resolveCurrentCity(position?: StartPoint | null): Promise<string> {
  try {
    const city = await cityAt(position ?? (await getKickoffLocation()));
    return typeof city === 'string' ? city.trim() : '';
  } catch {
    return '';
  }
}
