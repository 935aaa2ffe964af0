/**
 * Draws each picture once and keeps those that were asked for last. Who asks while one is being drawn
 * waits for the same one.
 */
export function keptPictures<Picture>(most: number) {
  const kept = new Map<string, Picture>();
  return (name: string, draw: () => Picture): Picture => {
    const picture = kept.get(name) ?? draw();
    kept.delete(name);
    kept.set(name, picture);
    // One that couldn't be drawn is drawn anew.
    Promise.resolve(picture).catch(() => kept.delete(name));
    if (kept.size > most) kept.delete(kept.keys().next().value!);
    return picture;
  };
}
