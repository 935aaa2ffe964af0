import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { NUVI_FLOW_ACTIVITY } from '@/plan/nuvi/activity';
import { NuviStatusCard } from '@/plan/nuvi/NuviStatusCard';

import type { DayFinishState } from '../draft/finishing';
import { finishingTexts } from '../draft/finishingTexts';
import type { NuviPhase, NuviRow } from '../draft/nuviReport';
import { assistantTexts } from './assistantTexts';
import { entryWords } from './entryWords';
import { keyOfEntry, progressLog } from './progressLog';
import { ProgressRow } from './ProgressRow';
import { RowIn } from './RowIn';
import { useRowNews } from './useRowNews';

type Props = {
  phase: NuviPhase;
  /** What the assistant does now, or has done. A closing ellipsis moves. */
  line: string;
  rows?: readonly NuviRow[];
  /** Given, days that are still being written have their line as well, and are ticked off in place. */
  dayStates?: ReadonlyMap<number, DayFinishState>;
  onOpenDay?: (day: number) => void;
};

const NO_STATES: ReadonlyMap<number, DayFinishState> = new Map();

/** The assistant at work on a request, and what came of it, day by day. */
export function NuviCard({ phase, line, rows = [], dayStates = NO_STATES, onOpenDay }: Props) {
  const t = useTexts(assistantTexts, finishingTexts);
  const { colors } = useColors();
  const done = phase === 'done';
  // Until the new days are there, the draft still tells of the request before.
  const log = phase === 'running' ? [] : progressLog(rows, dayStates);
  const entries = log.map((entry) => ({
    entry,
    key: keyOfEntry(entry),
    said: entryWords(entry, t),
  }));
  const hasCome = useRowNews(entries);
  return (
    <NuviStatusCard
      activity={NUVI_FLOW_ACTIVITY.modify}
      line={line}
      sub={t(done ? 'modify.nuvi_sub_done' : 'modify.nuvi_sub_working')}
      done={done}
    >
      {entries.length > 0 && (
        <View style={[styles.log, { borderColor: colors.separator }]}>
          {entries.map(({ entry, key, said }, i) => (
            <RowIn key={key} animate={hasCome(key)}>
              {i > 0 && <View style={[styles.line, { borderColor: colors.separator }]} />}
              <ProgressRow entry={entry} label={said} isNew={hasCome(key)} onOpenDay={onOpenDay} />
            </RowIn>
          ))}
        </View>
      )}
    </NuviStatusCard>
  );
}

const styles = StyleSheet.create({
  log: { marginTop: space.m, borderTopWidth: StyleSheet.hairlineWidth },
  line: { borderTopWidth: StyleSheet.hairlineWidth },
});
