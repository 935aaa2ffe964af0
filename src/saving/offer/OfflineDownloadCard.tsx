import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { OfflineTrip, RunPart } from '../run/offlineRuns';
import { saveTexts } from '../saveTexts';
import { buildOfflineCard } from './offlineCard';
import { OfferExtras } from './OfferExtras';
import { PartRows } from './PartRows';
import { RunProgress } from './RunProgress';
import { useOfflineDownload } from './useOfflineDownload';
import { type BeginDownload, useStartDownload } from './useStartDownload';

type Props = {
  trip: OfflineTrip;
  /** A sheet has its own. */
  title?: string;
  /** A sheet is the card's ground already. */
  variant?: 'card' | 'sheet';
  header?: ReactNode;
  footer?: ReactNode;
  initiallyExpanded?: boolean;
  /** Above the offer. */
  notice?: ReactNode;
  /** Of a second button, for who passes over the notice. */
  secondaryDownloadLabel?: string;
  /** In place of a download of the trip as it is. */
  onDownload?: BeginDownload;
};

/** Saves a trip with all that helps on the way, and shows how that goes. Another trip needs another `key`. */
export function OfflineDownloadCard(props: Props) {
  // Its words are made outside of the view, which would keep those of the former language.
  return <CardContent key={useLocale()} {...props} />;
}

function CardContent({ trip, variant = 'card', ...props }: Props) {
  const t = useTexts(saveTexts);
  const { colors } = useColors();
  const [expanded, setExpanded] = useState(!!props.initiallyExpanded);
  const [selected, setSelected] = useState<ReadonlySet<RunPart>>(new Set());
  const state = useOfflineDownload(trip);
  const card = buildOfflineCard(state, trip, selected);
  const { start, isStarting } = useStartDownload(trip, state.assistant, props.onDownload);

  const toggle = () => setExpanded(!expanded);
  function select(ids: RunPart[], on: boolean): void {
    const rest = [...selected].filter((id) => !ids.includes(id));
    setSelected(new Set(on ? [...rest, ...ids] : rest));
  }

  return (
    <View
      style={[
        styles.card,
        variant === 'card' && [
          styles.ground,
          { backgroundColor: colors.cardBackground, borderColor: colors.border },
        ],
      ]}
    >
      {props.header}
      {!!props.title && (
        <Text heading size="title" weight="bold">
          {props.title}
        </Text>
      )}
      <Text color="textSecondary">{card.body}</Text>
      {card.phase === 'idle' && props.notice}
      {'error' in card && !!card.error && <Banner kind="error" text={card.error} />}
      {card.phase === 'idle' && (
        <>
          <Button
            wide
            icon="cloud-download"
            title={card.primaryLabel}
            busy={isStarting}
            onPress={() => start(card.selection)}
          />
          {!!props.secondaryDownloadLabel && (
            <Button
              wide
              kind="secondary"
              title={props.secondaryDownloadLabel}
              onPress={() => start(card.selection)}
            />
          )}
          <Text size="small" color="textSecondary" align="center">
            {t('offlineDownload.wifi_hint')}
          </Text>
          <OfferExtras card={card} expanded={expanded} onToggleList={toggle} onSelect={select} />
        </>
      )}
      {(card.phase === 'downloading' || card.phase === 'paused') && (
        <RunProgress trip={trip} card={card} />
      )}
      {card.phase === 'done' && (
        <>
          <Banner kind={card.lacks ? 'warning' : 'success'} text={card.lacks ?? card.savedLabel} />
          {card.add && (
            <Button
              wide
              kind="secondary"
              title={card.add.label}
              busy={isStarting}
              onPress={() => start(card.add!.selection)}
            />
          )}
        </>
      )}
      {card.phase !== 'idle' && <PartRows rows={card.rows} expanded={expanded} onToggle={toggle} />}
      {props.footer}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.l },
  ground: {
    padding: space.l,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
});
