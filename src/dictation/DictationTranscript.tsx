import { useEffect, useRef } from 'react';
import { ScrollView, type StyleProp, type ViewStyle } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Text, type TextProps } from '@/core/ui/Text';
import { useIsMicrophoneOn } from '@/hearing/turns/microphoneOn';

import { dictationTexts } from './dictationTexts';

type Props = {
  text: string;
  /** The words at its end that may still change. */
  liveTail?: string;
  size?: TextProps['size'];
  style?: StyleProp<ViewStyle>;
};

/** What is settled of a running text, and the words at its end that may still change. */
function splitLiveTail(text: string, liveTail = ''): [settled: string, live: string] {
  const tail = liveTail.trim();
  const body = text.trimEnd();
  return tail && body.endsWith(tail) ? [body.slice(0, -tail.length), tail] : [text, ''];
}

/** What has been heard, as it comes. The newest words stay in sight. */
export function DictationTranscript({ text, liveTail, size = 'large', style }: Props) {
  const t = useTexts(dictationTexts);
  const isOn = useIsMicrophoneOn();
  const scroll = useRef<ScrollView>(null);
  useEffect(() => scroll.current?.scrollToEnd({ animated: false }), [text]);
  const [settled, live] = splitLiveTail(text, liveTail);
  return (
    <ScrollView ref={scroll} style={style}>
      <Text aria-live="polite" size={size} color={text.trim() ? 'text' : 'textSecondary'}>
        {text.trim() ? settled : t(isOn ? 'audio.listening' : 'audio.wait_to_speak')}
        {live !== '' && (
          <Text size={size} color="textSecondary">
            {live}
          </Text>
        )}
      </Text>
    </ScrollView>
  );
}
