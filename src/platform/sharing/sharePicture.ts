import { isAvailableAsync, shareAsync } from 'expo-sharing';
import { Share } from 'react-native';

/** Hands a picture to another app: its file when the phone has one, else its address. */
export async function sharePicture(uri: string, title: string): Promise<void> {
  const mimeType = uri.endsWith('.png') ? 'image/png' : 'image/jpeg';
  if (uri.startsWith('file://') && (await isAvailableAsync()))
    await shareAsync(uri, { mimeType, dialogTitle: title });
  else await Share.share({ message: uri, title }, { dialogTitle: title });
}
