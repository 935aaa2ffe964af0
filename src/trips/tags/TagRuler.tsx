import { useRef } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';

import { OFFERED_TAGS } from './focusTags';
import { MoreTagsButton } from './MoreTagsButton';
import type { MeasuredTag } from './packMeasuredRows';
import { TagChip } from './TagChip';

const MORE = '__more__';
const nothing = () => {};

export type TagWidths = { tags: MeasuredTag[]; more: number };

/** Lays out every chip unseen, and tells their widths once it knows them all. */
export function TagRuler({ onMeasured }: { onMeasured: (widths: TagWidths) => void }) {
  const widths = useRef(new Map<string, number>());

  function measure(value: string, { nativeEvent }: LayoutChangeEvent): void {
    const known = widths.current.set(value, Math.ceil(nativeEvent.layout.width));
    if (known.size <= OFFERED_TAGS.length) return;
    const tags = OFFERED_TAGS.map((tag) => ({ value: tag, width: known.get(tag) ?? 0 }));
    onMeasured({ tags, more: known.get(MORE) ?? 0 });
  }

  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, styles.layer]} testID="focus-tags-measure">
      <View style={styles.chips}>
        {OFFERED_TAGS.map((tag) => (
          <View
            key={tag}
            onLayout={(event) => measure(tag, event)}
            testID={`focus-tag-measure-${tag}`}
          >
            <TagChip value={tag} disabled onPress={nothing} />
          </View>
        ))}
        {/* With the longest number that it can bear, so that no chip moves when one is chosen. */}
        <View onLayout={(event) => measure(MORE, event)} testID="focus-tags-more-measure">
          <MoreTagsButton hidden={OFFERED_TAGS.length} disabled />
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { overflow: 'hidden', opacity: 0, pointerEvents: 'none' },
  /** Wider than any screen: a chip that had to shrink would tell too little. */
  chips: { width: 4000, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start' },
});
