/** The values of an address, without those that say nothing. */
export const textsOf = (values: object): Record<string, string> =>
  Object.fromEntries(
    Object.entries(values).flatMap(([name, value]) =>
      value == null || value === '' ? [] : [[name, String(value)]],
    ),
  );

/** 0 for whatever is no such number. */
export const wholeNumberIn = (text = ''): number => Math.max(0, Math.floor(parseFloat(text) || 0));
