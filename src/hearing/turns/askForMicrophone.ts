import { systemRecogniser } from '@/platform/hearing/systemRecogniser';

let asking = false;

/** Whether the traveller has the phone's question about the microphone before them. */
export const isMicrophoneAsked = (): boolean => asking;

/** Asks only when it isn't allowed yet. */
export async function askForMicrophone(): Promise<boolean> {
  if (await systemRecogniser.permission()) return true;
  asking = true;
  try {
    return await systemRecogniser.permission({ ask: true });
  } finally {
    asking = false;
  }
}
