import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { trackTexts } from '@/offers/trackings/trackTexts';

import type { Profile, ProfileSection } from './profile.types';
import { profileTexts } from './profileTexts';

type Props = { section: Extract<ProfileSection, { rows: unknown }>; profile: Profile };

export function ProfileRows({ section, profile }: Props) {
  const t = useTexts(profileTexts, trackTexts);
  const rows = section.rows.filter(({ when }) => !when || when(profile));
  if (!rows.length) return null;
  return (
    <RowGroup title={t(section.title)}>
      {rows.map((row) => {
        if ('View' in row) return <row.View key={row.key} profile={profile} />;
        const { key, icon, title, value, press } = row;
        return (
          <Row
            key={key}
            icon={icon}
            title={t(title)}
            value={value?.(profile)}
            opens={!!press}
            onPress={press && (() => press(profile))}
            testID={`profile-${key}`}
          />
        );
      })}
    </RowGroup>
  );
}
