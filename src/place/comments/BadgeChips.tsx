/*
 * Offers the known badges as chips that switch a label on and off within a text. There is no state
 * here: the text belongs to the parent, the selected chips are read back from it, and a tap hands
 * the changed text to `onChange`.
 */
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { ChipRow } from '@/core/ui/ChipRow';

import { BADGE_KEYS, badgeText, hasBadge, toggleBadge } from './badges';
import { recommendationTexts } from './recommendationTexts';

interface Props {
  value: string;
  onChange: (value: string) => void;
  disabled?: boolean;
}

/** What a place is like, in one tap each. They stand in brackets before the traveller's own words. */
export function BadgeChips({ value, onChange, disabled }: Props) {
  const t = useTexts(recommendationTexts);
  return (
    <ChipRow title={t('creator_recommendation.badges_aria')}>
      {BADGE_KEYS.map((key) => {
        // The translated label, not the key, is what gets written into the text and searched for
        // in it.
        const label = t(badgeText(key));
        return (
          <Chip
            key={key}
            title={label}
            selected={hasBadge(value, label)}
            disabled={disabled}
            onPress={() => onChange(toggleBadge(value, label))}
            small
            testID={`badge-chip-${key}`}
          />
        );
      })}
    </ChipRow>
  );
}
