import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { FileShareSheet } from '@/sharing/files/FileShareSheet';

import { AreaEditor } from './AreaEditor';
import { areaTitle } from './areaTitle';
import { DayPicks } from './DayPicks';
import { dayPickTexts } from './dayPickTexts';
import type { PosterPage, PosterSheet } from './posterPage.types';
import { finishedImage, posterFor } from './posterRules';
import { posterTexts } from './posterTexts';
import { PosterViewer } from './PosterViewer';
import { StyleSwitcher } from './StyleSwitcher';

interface Props {
  page: PosterPage;
  sheet: PosterSheet | null;
  onClose: () => void;
}

/** All that opens over the page. */
export function PosterSheets({ page, sheet, onClose }: Props) {
  const t = useTexts(posterTexts, dayPickTexts);
  const { state, desk, dayId, tripName } = page;
  const shownOf = (kind: 'poster' | 'share') =>
    sheet?.kind === kind ? posterFor(state.posters, sheet.variant, state.preview) : null;
  const shared = shownOf('share');

  let title = '';
  if (sheet?.kind === 'area') title = areaTitle(sheet.area, dayId !== null, t);
  if (sheet?.kind === 'style') title = t('trip_summary_generator.style_switcher.title');
  if (sheet?.kind === 'pick') {
    const { day_name, day_index: number } = sheet.pick;
    const day = day_name || t('trip_summary_generator.scope.day_label', { number });
    title = t('day_pick_sheet.title', { day });
  }
  return (
    <>
      <BottomSheet visible={!!title} title={title} onClose={onClose}>
        {sheet?.kind === 'area' && (
          <AreaEditor page={page} {...sheet} title={title} onClose={onClose} />
        )}
        {sheet?.kind === 'style' && <StyleSwitcher page={page} onClose={onClose} />}
        {sheet?.kind === 'pick' && (
          <DayPicks
            pick={sheet.pick}
            single={dayId !== null}
            onSaved={() => void desk.readDefaults()}
            onClose={onClose}
          />
        )}
      </BottomSheet>
      <PosterViewer
        posters={state.posters.filter(finishedImage)}
        first={shownOf('poster')}
        tripName={tripName}
        onClose={onClose}
        onRemake={({ variant }) => variant && void desk.make(variant)}
      />
      <FileShareSheet
        visible={!!shared}
        onClose={onClose}
        kind="image"
        name={tripName}
        file={finishedImage(shared)}
        preview={shared?.thumbnail_url || finishedImage(shared)}
      />
    </>
  );
}
