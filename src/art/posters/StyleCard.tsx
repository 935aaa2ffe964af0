import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { styleName } from '../styles/styleName';
import type { PosterPage } from './posterPage.types';
import { styleStatus } from './posterRules';
import { posterTexts } from './posterTexts';

/** Over which painted map the posters are made. */
export function StyleCard({ page: { state, open } }: { page: PosterPage }) {
  const t = useTexts(posterTexts);
  const locale = useLocale();
  if (!state.preview) return null;
  const { key, style } = styleStatus(state.preview, state.posters);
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
