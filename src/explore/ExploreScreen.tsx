/*
 * Frames the featured trips with a title and the buttons for help and profile. The screen's own
 * scrolling and padding are turned off, because the list inside scrolls, refreshes and spaces
 * itself; a second vertical scroller around it would defeat its windowing.
 */
import { ProfileButton } from '@/account/header/ProfileButton';
import { TutorialHelpButton } from '@/core/tutorials/TutorialHelpButton';
import { useTexts } from '@/core/texts/useTexts';
import { TABLET_MAX_CONTENT_WIDTH } from '@/core/ui/layout';
import { Screen } from '@/core/ui/Screen';
import { useTablet } from '@/core/ui/useLayout';

import { exploreTexts } from './exploreTexts';
import { FeaturedTrips } from './FeaturedTrips';

export function ExploreScreen() {
  const t = useTexts(exploreTexts);
  const { isTablet } = useTablet();
  return (
    <Screen
      title={t('featured_trips.title')}
      actions={
        <>
          <TutorialHelpButton variant={isTablet ? 'header' : 'icon'} />
          <ProfileButton />
        </>
      }
      scroll={false}
      padded={false}
      maxWidth={TABLET_MAX_CONTENT_WIDTH}
    >
      <FeaturedTrips />
    </Screen>
  );
}
