/*
 * Renders one tab per key of FOCUS_TAGS in a strip that scrolls sideways. It holds no state of its
 * own: the caller passes the tab to highlight and the chosen tags, and a press only reports the
 * category through onChoose, so the highlight moves once the caller passes a new `chosen`. The
 * numbers are counted anew from `tags` on each render.
 */
import { Pressable, ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { radius, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { CATEGORY_ICONS, FOCUS_TAGS, type FocusTagCategory } from './focusTags';
import { focusTagTexts } from './focusTagTexts';

type Props = {
  /**
   * Undefined where no tab is to be highlighted, as in TagSheet while it lists the chosen tags.
   */
  chosen?: FocusTagCategory;
  tags: readonly string[];
  disabled: boolean;
  onChoose: (category: FocusTagCategory) => void;
};

/** The categories side by side, each with the number of its chosen tags. */
export function CategoryStrip({ chosen, tags, disabled, onChoose }: Props) {
  const t = useTexts(focusTagTexts);
  const { colors } = useColors();
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      accessibilityRole="tablist"
      style={[styles.strip, { borderColor: colors.border }]}
      contentContainerStyle={styles.tabs}
    >
      {(Object.keys(FOCUS_TAGS) as FocusTagCategory[]).map((category) => {
        const label = t(`focus_tags.categories.${category}`);
        // A tag that FOCUS_TAGS does not know is counted on no tab: ['diving', 'hiking_trails',
        // 'old_tag'] gives 2 on activities and 0, hence no badge, on the others. Object.hasOwn
        // keeps inherited names such as 'constructor' from counting.
        const count = tags.filter((tag) => Object.hasOwn(FOCUS_TAGS[category], tag)).length;
        const isChosen = category === chosen;
        return (
          <Pressable
            key={category}
            accessibilityRole="tab"
            accessibilityLabel={label}
            aria-selected={isChosen}
            aria-disabled={disabled}
            disabled={disabled}
            onPress={() => onChoose(category)}
            style={[
              styles.tab,
              isChosen && { backgroundColor: colors.primaryLight },
              disabled && styles.disabled,
            ]}
          >
            <Text
              tinted={isChosen}
              size="small"
              weight="medium"
              color={isChosen ? 'primary' : 'textSecondary'}
            >
              {`${CATEGORY_ICONS[category]} ${label}`}
            </Text>
            {count > 0 && <Badge kind="strong" text={count} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, flexShrink: 0, borderTopWidth: StyleSheet.hairlineWidth },
  tabs: { paddingHorizontal: space.l, paddingTop: space.s, gap: space.xs },
  tab: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touch,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
  },
  disabled: { opacity: 0.45 },
});
