type Exif = Record<string, unknown>;

/** When the photo was taken, as the camera's clock had it, with its offset where that is known. */
export function exifTakenAt(exif: Exif | null | undefined): string | null {
  if (!exif) return null;
  const group = (exif['{Exif}'] ?? {}) as Exif;
  const first = (...values: unknown[]) => values.find((value) => value != null);
  const text = first(
    exif.DateTimeOriginal,
    group.DateTimeOriginal,
    exif.DateTimeDigitized,
    group.DateTimeDigitized,
    exif.DateTime,
  );
  const date = /^(\d{4}):(\d\d):(\d\d)[ T](\d\d:\d\d:\d\d)/.exec(
    typeof text === 'string' ? text : '',
  );
  if (!date) return null;
  const offset = first(
    exif.OffsetTimeOriginal,
    group.OffsetTimeOriginal,
    exif.OffsetTime,
    group.OffsetTime,
  );
  const known = typeof offset === 'string' && /^[+-]\d\d:\d\d$/.test(offset) ? offset : '';
  return `${date[1]}-${date[2]}-${date[3]}T${date[4]}${known}`;
}
