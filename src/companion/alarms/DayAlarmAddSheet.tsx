import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { Text } from '@/core/ui/Text';
import { clockText } from '@/trips/timing/moments';
import { minutesToHHMM } from '@/trips/words/minutesToHHMM';

import type { AlarmWords } from './alarmWords';
import type { AlarmCandidate } from './dayAlarms.types';
import { dayAlarmTexts } from './dayAlarmTexts';

interface Props {
  visible: boolean;
  candidates: AlarmCandidate[];
  onClose: () => void;
  onPick: (candidate: AlarmCandidate) => void;
}

/** What speaks for a time: "Suggested leave 14:05 · open until 18:00". */
export function candidateLine({ suggestedMinutes, closes }: AlarmCandidate, t: AlarmWords): string {
  const parts = [
    suggestedMinutes !== undefined &&
      t('day_alarms.suggested_leave', { time: minutesToHHMM(suggestedMinutes) }),
    closes && t('day_alarms.open_until', { time: clockText(closes) }),
  ];
  return parts.filter(Boolean).join(' · ') || t('day_alarms.no_hours');
}

/** The stops that could get an alarm. Its time can be changed once it is there. */
export function DayAlarmAddSheet({ visible, candidates, onClose, onPick }: Props) {
  const t = useTexts(dayAlarmTexts);
  return (
    <BottomSheet visible={visible} title={t('day_alarms.stops_without')} onClose={onClose}>
      {candidates.length === 0 && (
        <Text color="textSecondary">{t('day_alarms.no_stops_left')}</Text>
      )}
      {candidates.length > 0 && (
        <RowGroup>
          {candidates.map((candidate) => (
            <Row
              key={candidate.alarmId}
              icon="alarm"
              title={candidate.name}
              text={candidateLine(candidate, t)}
              opens
              onPress={() => onPick(candidate)}
            />
          ))}
        </RowGroup>
      )}
    </BottomSheet>
  );
}
