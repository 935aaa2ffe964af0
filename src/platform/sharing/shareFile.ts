import { isAvailableAsync, shareAsync } from 'expo-sharing';

export interface SharedFile {
  title: string;
  /** With an ending that tells other apps what it is. */
  filename: string;
  type?: string;
}

/** Hands a file of the phone to another app. Fails where there is none to hand it to. */
export async function shareFile(uri: string, { title, type }: SharedFile): Promise<void> {
  if (!(await isAvailableAsync())) throw new Error('This phone shares no files');
  await shareAsync(uri, { mimeType: type || undefined, dialogTitle: title });
}
