import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Avatar } from '@/core/ui/Avatar';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { AgencyConversationItem } from '@/records/agency';

import { messageTexts } from './messageTexts';

/** A conversation with what was written last. */
export function ConversationRow(props: { item: AgencyConversationItem; onPress: () => void }) {
  const { agency, package: tour, last_message, unread } = props.item;
  const t = useTexts(messageTexts);
  const { colors } = useColors();
  const last = last_message?.body ?? t('agency_market.thread.waiting');
  const label = [agency.name, tour?.title, last, unread && t('agency_market.thread.unread')];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label.filter(Boolean).join(', ')}
      onPress={props.onPress}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      <Avatar user={{ full_name: agency.name }} size={44} />
      <View style={styles.words}>
        <Text weight="medium" numberOfLines={1}>
          {agency.name}
        </Text>
        {!!tour && (
          <Text size="small" color="textSecondary" numberOfLines={1}>
            {tour.title}
          </Text>
        )}
        <Text
          size="small"
          weight={unread ? 'medium' : 'regular'}
          color={unread ? 'text' : 'textSecondary'}
          numberOfLines={1}
        >
          {last}
        </Text>
      </View>
      {unread && <View style={[styles.dot, { backgroundColor: colors.primary }]} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
  },
  words: { flex: 1 },
  dot: { width: 10, height: 10, borderRadius: radius.round },
});
