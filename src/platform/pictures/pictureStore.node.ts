/** Tests: a picture counts as kept when its address answers. */
export async function keepPictures(uris: string[]): Promise<boolean> {
  const answers = await Promise.all(uris.map((uri) => fetch(uri).catch(() => null)));
  return answers.every((answer) => answer?.ok);
}
