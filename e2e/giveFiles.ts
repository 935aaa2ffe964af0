import type { Phone } from './phone';

type File = { name: string; mimeType: string; buffer: Buffer };

/** Presses what asks for files, and chooses these. */
export async function giveFiles(
  phone: Phone,
  button: string,
  files: string | File | File[],
): Promise<void> {
  const chooser = phone.page.waitForEvent('filechooser');
  await phone.press(button);
  await (await chooser).setFiles(files);
}
