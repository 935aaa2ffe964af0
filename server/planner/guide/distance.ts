export interface Position {
  lat: number;
  lng: number;
}

const radians = Math.PI / 180;

export function kilometres(a: Position, b: Position): number {
  const latitude = Math.sin(((b.lat - a.lat) * radians) / 2) ** 2;
  const longitude = Math.sin(((b.lng - a.lng) * radians) / 2) ** 2;
  const across = Math.cos(a.lat * radians) * Math.cos(b.lat * radians) * longitude;
  return 12742 * Math.asin(Math.min(1, Math.sqrt(latitude + across)));
}

/** When to set out, on the clock that people read: not before what comes first has ended. */
export const leavingAt = (from: number, way: number, free: number): number =>
  Math.max(free, Math.floor((from - way) / 5) * 5);

const minutesOnFoot = (km: number): number => km * 16;

/** From door to door inside a city: on foot as far as people walk, then by what the city has. */
export function minutesBetween(a: Position, b: Position): number {
  const km = kilometres(a, b);
  return Math.round(km < 1.8 ? minutesOnFoot(km) : 16 + km * 3.2);
}
