const LONGEST = 48;

/** A long note by its beginning. */
export const excerptOf = (message: string, longest = LONGEST): string =>
  message.length > longest
    ? // Half of an emoji can't be drawn.
      `${message
        .slice(0, longest - 1)
        .replace(/[\ud800-\udbff]$/, '')
        .trimEnd()}…`
    : message;
