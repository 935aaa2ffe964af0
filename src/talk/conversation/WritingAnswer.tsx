/*
 * Shows a turn while its answer comes in: the request, then the text so far followed by an
 * ellipsis, or the ellipsis alone while there is no text.
 */
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';

import { ReplyBubble } from './ReplyBubble';
import { RequestBubble } from './RequestBubble';

type Props = { request: string; text: string; whomToCall?: string };

/** A turn whose answer is still being written. */
export const WritingAnswer = ({ request, text, whomToCall }: Props) => (
  <View style={styles.turn} testID="writing-answer">
    <RequestBubble text={request} />
    <ReplyBubble
      id="writing"
      reply={{ text: text ? `${text} …` : '…', whomToCall }}
      isFailure={false}
    />
  </View>
);

const styles = StyleSheet.create({ turn: { gap: space.s } });
