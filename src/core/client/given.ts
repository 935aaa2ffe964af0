/** What is known, as texts: for addresses, which know no other values. */
export const given = (values: Record<string, unknown>): Record<string, string> =>
  Object.fromEntries(
    Object.entries(values)
      .filter(([, value]) => value !== null && value !== undefined && value !== '')
      .filter(([, value]) => value !== false)
      .map(([name, value]) => [name, String(value)]),
  );
