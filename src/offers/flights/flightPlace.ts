/** What is asked for at a place: the code of an airport such as "Paris (CDG)", else its name. */
export const flightPlaceQuery = (text: string): string =>
  /\(([a-z]{3})\)\s*$/i.exec(text)?.[1].toUpperCase() ?? text.trim();
