import { joinTextParts } from '../words/joinText';
import { PushToTalkCapture, type PushToTalkOptions } from './pushToTalkCapture';

interface Options extends Pick<PushToTalkOptions, 'onUnavailable'> {
  /** Everything heard so far, and the words at its end that may still change. */
  onText: (text: string, liveTail: string) => void;
  onFinished: () => void;
}

/** One press of a talk button, whose words are put together as they come. */
export function hearWords(language: string, { onText, ...on }: Options) {
  const capture = new PushToTalkCapture();
  const parts: string[] = [];
  let pending = '';
  const soFar = () => joinTextParts([...parts, pending], language);
  const started = capture.start({
    ...on,
    language,
    profile: 'command',
    keepAudio: true,
    onPending(text, tail) {
      pending = text;
      onText(soFar(), tail.trim());
    },
    onSegment(text) {
      parts.push(text);
      onText(soFar(), '');
    },
  });
  return { capture, started, soFar };
}
