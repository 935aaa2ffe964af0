import type { ReactNode, Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { FoldingTitle } from '@/core/ui/FoldingTitle';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { ConversationTranscript } from '../assistant/ConversationTranscript';
import { BasicInfoForm } from '../basics/BasicInfoForm';
import { draftMapTexts } from '../map/draftMapTexts';
import { MapPreview } from '../map/MapPreview';
import { modifyTripTexts } from './modifyTripTexts';
import type { useConversation } from './useConversation';
import type { ModifyTrip } from './useModifyTrip';

type Props = {
  page: ModifyTrip;
  hasMap: boolean;
  talk: ReturnType<typeof useConversation>;
  talkRef: Ref<View>;
  onTalkLayout: () => void;
  detailsRef: Ref<View>;
  areDetailsOpen: boolean;
  onToggleDetails: () => void;
};

/** What is looked at now and then: the whole route, what was said, and the trip's facts. */
export function ModifySections({
  page,
  hasMap,
  talk,
  talkRef,
  onTalkLayout,
  detailsRef,
  areDetailsOpen,
  onToggleDetails,
}: Props) {
  const t = useTexts(modifyTripTexts, draftMapTexts);
  const { draft, preference, cards, marks, editor } = page;
  return (
    <View style={styles.sections}>
      <Section
        title={t('modify.route_overview')}
        subtitle={t('modify.route_overview_subtitle')}
        isOpen={cards.routeOpen}
        onToggle={cards.toggleRoute}
      >
        <MapPreview
          draft={draft}
          preference={preference}
          highlightedDays={marks.updated}
          onDayClick={cards.open}
          showMap={!hasMap}
        />
      </Section>
      <View ref={talkRef} collapsable={false} onLayout={onTalkLayout}>
        <Section
          title={t('modify.conversation')}
          count={talk.messages.length || undefined}
          isOpen={talk.isOpen}
          onToggle={talk.toggle}
        >
          <ConversationTranscript messages={talk.messages} loading={talk.loading} />
        </Section>
      </View>
      <View ref={detailsRef} collapsable={false}>
        <Section
          title={t('modify.trip_details')}
          subtitle={t('modify.trip_details_subtitle')}
          isOpen={areDetailsOpen}
          onToggle={onToggleDetails}
        >
          <BasicInfoForm
            embedded
            preference={preference}
            onPreferenceUpdate={editor.takeBasics}
            disabled={page.isDimmed || page.isLocked}
          />
        </Section>
      </View>
    </View>
  );
}

type SectionProps = {
  title: string;
  count?: number;
  subtitle?: string;
  isOpen: boolean;
  onToggle: () => void;
  children: ReactNode;
};

const Section = ({ title, count, subtitle, isOpen, onToggle, children }: SectionProps) => (
  <Card>
    <FoldingTitle title={title} count={count} isOpen={isOpen} onToggle={onToggle} />
    {!!subtitle && (
      <Text size="small" color="textSecondary">
        {subtitle}
      </Text>
    )}
    {isOpen && <View style={styles.content}>{children}</View>}
  </Card>
);

const styles = StyleSheet.create({
  sections: { gap: space.m },
  content: { marginTop: space.l },
});
