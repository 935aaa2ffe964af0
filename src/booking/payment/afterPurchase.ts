interface Screens {
  routes: { name: string }[];
  index: number;
}

const SELLS = /^(search|checkout)\//;
const IS_OF_TRIP = /^(trip|user-trip|day)\//;

/** Takes away the screens that led to the one in front and would sell the same thing again. */
export function withoutSellers<S extends Screens>(screens: S): S {
  const [front] = screens.routes.slice(-1);
  const below = screens.routes.slice(0, -1);
  const last = below.findLastIndex(({ name }) => !SELLS.test(name));
  return { ...screens, routes: [...below.slice(0, last + 1), front], index: last + 1 };
}

/** Whether the screen in front was opened from a trip. */
export const isFromTrip = ({ routes }: Screens): boolean =>
  IS_OF_TRIP.test(routes.at(-2)?.name ?? '');
