import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripSummaryStylePreview } from '@/records/tripSummary';

import { styleName } from '../styles/styleName';
import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';

function statusOf(preview: TripSummaryStylePreview) {
  const { selected_style: chosen, selected_style_completed: isPainted } = preview;
  if (chosen && isPainted) return { key: 'selected', style: chosen } as const;
  if (chosen && preview.fallback_reason === 'styled_map_not_yet_generated')
    return { key: 'waiting', style: chosen } as const;
  return { key: 'fallback', style: preview.fallback_style } as const;
}

/** Over which painted map the posters are made. */
export function StyleCard({ page: { state, open } }: { page: PosterPage }) {
  const t = useTexts(posterTexts);
  const locale = useLocale();
  if (!state.preview) return null;
  const { key, style } = statusOf(state.preview);
  return (
    <RowGroup>
      <Row
        icon="palette"
        title={t(`trip_summary_generator.style_status.${key}`, {
          style: style ? styleName(locale, style) : '—',
        })}
        note={{ text: t('trip_summary_generator.style_status.open_picker'), color: 'link' }}
        opens
        onPress={() => open({ kind: 'style' })}
        testID="styled-map-status-card"
      />
    </RowGroup>
  );
}
