/** The browser's own digest needs a secure address, which a phone on the same Wi-Fi has not. */
export async function sha256Text(text: string): Promise<string> {
  const { sha256 } = await import('@noble/hashes/sha2.js');
  const { bytesToHex, utf8ToBytes } = await import('@noble/hashes/utils.js');
  return bytesToHex(sha256(utf8ToBytes(text)));
}
