import { StyleSheet, View } from 'react-native';

import { useAssistantModels } from '@/assistant/useAssistantModels';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Card } from '@/core/ui/Card';
import { Icon, type IconName } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { radius, space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { JoinPayload } from '../../protocol/joinPayload';
import { groupTexts } from '../groupTexts';
import { AssistantMissing } from '../shared/AssistantMissing';
import { endGroupFirst } from '../shared/endGroupFirst';
import { enterGroup } from './enterGroup';
import { joinTexts } from './joinTexts';
import { RecentGroupsList } from './RecentGroupsList';

const rejoin = (payload: JoinPayload) =>
  endGroupFirst(() => {
    enterGroup(payload);
    pushOnce('/group-translate/session');
  });

/** A guide opens a group here, and travellers join one. */
export function GroupTranslateLandingScreen() {
  const t = useTexts(groupTexts, joinTexts);
  const { activeModel } = useAssistantModels();
  return (
    <Screen back title={t('group_translate.title')} overTab={false} contentStyle={styles.page}>
      <Text color="textSecondary">{t('group_translate.landing_subtitle')}</Text>
      <Way
        icon="megaphone"
        fill="primary"
        title={t('group_translate.host_card_title')}
        text={t('group_translate.host_card_desc')}
        onPress={() => void pushOnce('/group-translate/host')}
      />
      <Way
        icon="qr-code"
        fill="success"
        title={t('group_translate.join_card_title')}
        text={t('group_translate.join_card_desc')}
        onPress={() => void pushOnce('/group-translate/join')}
      />
      <Banner icon="wifi" text={t('group_translate.offline_hint')} />
      {activeModel === 'none' && <AssistantMissing text={t('group_translate.assistant_first')} />}
      <RecentGroupsList onJoin={rejoin} />
    </Screen>
  );
}

type WayProps = {
  icon: IconName;
  fill: 'primary' | 'success';
  title: string;
  text: string;
  onPress: () => void;
};

function Way({ icon, fill, title, text, onPress }: WayProps) {
  const { colors } = useColors();
  return (
    <Card label={`${title}, ${text}`} onPress={onPress} style={styles.way}>
      <View style={[styles.mark, { backgroundColor: colors[fill] }]}>
        <Icon name={icon} size={26} color="buttonText" />
      </View>
      <View style={styles.words}>
        <Text weight="bold">{title}</Text>
        <Text size="small" color="textSecondary">
          {text}
        </Text>
      </View>
      <Icon name="chevron-forward" size={20} color="textMuted" />
    </Card>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  way: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  mark: {
    width: 52,
    height: 52,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
});
