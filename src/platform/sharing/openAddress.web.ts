export async function openAddress(address: string): Promise<void> {
  // Mail and telephone addresses leave no page behind that a new tab could show.
  if (!/^https?:/i.test(address)) location.href = address;
  else window.open(address, '_blank', 'noopener,noreferrer');
}

/** A browser shows its permissions itself. */
export const openAppSettings = async (): Promise<void> => undefined;

/** A browser doesn't tell which apps there are. */
export const canOpenAddress = async (address: string): Promise<boolean> =>
  /^https?:/i.test(address);
