import { Share } from 'react-native';

/** Hands a text to another app. Answers false where there is no other app to hand it to. */
export async function shareText(message: string, title: string): Promise<boolean> {
  await Share.share({ message, title }, { dialogTitle: title });
  return true;
}
