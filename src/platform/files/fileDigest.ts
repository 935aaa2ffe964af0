/** SHA-256 of a file, in hexadecimal. Made by the phone: in JavaScript it would take minutes. */
export async function fileDigest(path: string): Promise<string> {
  const { hash } = await import('@dr.pogodin/react-native-fs');
  return hash(decodeURIComponent(path.replace(/^file:\/\//, '')), 'sha256');
}
