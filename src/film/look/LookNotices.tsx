/*
 * Tells the viewer about work on the painted map, with one notice at a time at most. The facts
 * come from the look, and the player only says whether the film is under way. Progress may show
 * while it plays; notices with buttons wait until it rests. Those buttons order a painting through
 * `paintMap`, whose outcome returns by way of the look.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { askForRepaint, paintMap } from '@/art/maps/paintMap';
import { QuotaLine } from '@/art/tiles/QuotaLine';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { FilmPlayer } from '../engine/film.types';
import { isUnderWay } from '../engine/isUnderWay';
import { lookTexts } from './lookTexts';
import type { FilmLook } from './useFilmLook';

interface Props {
  look: FilmLook;
  player: FilmPlayer;
  top: number;
}

/** What there is to say of the painted map, over the stage and beside the film. */
export function LookNotices({ look, player, top }: Props) {
  const t = useTexts(lookTexts);
  const { colors } = useColors();
  // A film that is still starting counts as under way, so no banner flashes up between the press
  // on play and the first frame.
  const isResting = !useStore(player, isUnderWay);
  // Holds the id of a map, not a yes or no: dismissing the notice for map 7 leaves it free to
  // appear for map 8.
  const [dismissed, dismiss] = useState<number | null>(null);
  const { map, failed, busy, isPlain, scope, stage } = look;
  // Comes before the check for a map, because during the first painting there may be none yet. It
  // keeps quiet while the sheet for choosing is open.
  if (look.isFirstMapPainted && !look.isChoosing)
    return (
      <View style={[styles.over, { top: top + space.m }]}>
        <Card style={styles.first}>
          <Text size="small" weight="medium" align="center">
            {t('trip.painting_first_map')}
          </Text>
          <QuotaLine quota={look.quota} />
        </Card>
      </View>
    );
  if (!map || isPlain) return null;
  const { id, style } = map;
  const isBehind = look.isBehind && isResting && dismissed !== id;
  // The order decides: work in progress hides a failure, and a failure hides changed stops. Trying
  // again after a failure asks for the very ratio that is missing, whereas a repaint for changed
  // stops goes through `askForRepaint` first.
  return (
    <View style={[styles.over, { top: top + space.m }]}>
      {busy || look.isRepainted ? (
        <Card style={styles.busy}>
          <ActivityIndicator color={colors.primary} />
          <Text size="small">
            {t(look.isRepainted ? 'trip.repainting_map' : 'trip.loading_map_variants')}
          </Text>
        </Card>
      ) : failed && isResting ? (
        <Banner
          kind="warning"
          title={t('trip.styled_map_failed')}
          text={failed.message || t('trip.styled_map_failed_message')}
        >
          <Button
            small
            title={t('trip.regenerate_map')}
            onPress={() => void paintMap(scope, style, { stage, ratio: failed.ratio })}
          />
        </Banner>
      ) : isBehind ? (
        <Banner text={t('styled_image.stops_changed_notice')} icon="palette">
          <Button
            small
            title={t('styled_image.stops_changed_regenerate')}
            onPress={() => askForRepaint(() => void paintMap(scope, style, { stage }))}
          />
          <Button
            small
            kind="quiet"
            title={t('styled_image.stops_changed_dismiss')}
            onPress={() => dismiss(id)}
          />
        </Banner>
      ) : null}
    </View>
  );
}

/**
 * With "box-none" the strip itself takes no touches, so the stage beside a card can still be
 * pressed.
 */
const styles = StyleSheet.create({
  over: { position: 'absolute', start: space.m, end: space.m, pointerEvents: 'box-none' },
  first: { alignSelf: 'center', gap: space.xs },
  busy: { flexDirection: 'row', alignSelf: 'center', alignItems: 'center', gap: space.s },
});
