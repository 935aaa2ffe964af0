import { createStateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';

/** The press of a talk button that the phone listens to. */
const heard = createStateStore<object | null>(null, { name: 'MicrophoneOn' });

export const microphoneOn = {
  for: (press: object): void => heard.replaceState(press),
  /** Another press may have the microphone by now. */
  noMore: (press: object): void => void (heard.state === press && heard.replaceState(null)),
};

/** False while the phone still gets ready: what is said until then is lost. */
export const useIsMicrophoneOn = (): boolean => useStore(heard, (press) => press !== null);
