import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { MAP_STYLE_ORDER } from '@/records/artStyles';
import type { StyledMap } from '@/records/styledMap';
import type { Trip } from '@/records/trip';
import { nameOf as nameOfTrip } from '@/sharing/shareTrip';
import { tripLinkOf } from '@/sharing/tripLink';

import type { Imageable } from '../styles/imageable';
import { MAP_STYLE_EMOJIS } from '../styles/styleCatalogue';
import { styleName } from '../styles/styleName';
import { isStyleLocked } from '../styles/styleTiers';
import { usePaintedMaps } from '../styles/useStudio';
import {
  getEffectiveAspectRatio,
  getVariantsForStyle,
  pickBestVariantMap,
} from '../styles/variants';
import { PaintingTile } from '../tiles/PaintingTile';
import { QuotaLine } from '../tiles/QuotaLine';
import { leadToAccount, tellLocked } from '../tiles/refusals';
import { tileStateOf } from '../tiles/tileState';
import { UnheardNotice } from '../tiles/UnheardNotice';
import { savePaintings } from '../viewer/savePaintings';
import { StyledImageViewer } from '../viewer/StyledImageViewer';
import { mapPickerTexts } from './mapPickerTexts';
import { askForRepaint, paintMap, type Stage } from './paintMap';
import { useChosenMap } from './useChosenMap';

interface Props {
  trip: Trip;
  /** The trip, or one of its days. */
  scope: Imageable;
  /** Where the map will be seen. */
  stage: Stage;
  /** Makes room for the way to an account. */
  leave: () => void;
}

type Finished = StyledMap & { image_url: string };

/** Every style in which the map of a trip or a day can be painted. */
export function StyledMapPicker({ trip, scope, stage, leave }: Props) {
  const t = useTexts(mapPickerTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { user } = useAuth();
  const studio = usePaintedMaps(scope, { isVisible: true });
  const { images, quota, unlocked, isBusy } = studio;
  const { chosen, choose } = useChosenMap(scope);
  const [viewed, view] = useState<Finished | null>(null);
  if (!studio.heard && studio.isLoading)
    return <ActivityIndicator size="large" color={colors.primary} style={styles.waiting} />;

  const nameOf = ({ style }: { style: string }) => styleName(locale, style);
  const bestOf = (style: string) =>
    pickBestVariantMap(getVariantsForStyle(images, style), stage.width, stage.height);
  // One that is offered by mistake would be painted anew, at the cost of the month.
  const tiles = (studio.heard ? MAP_STYLE_ORDER : []).map((style) => {
    const isLocked = isStyleLocked(style, user?.effective_tier, 'map', unlocked);
    const own = images.filter((image) => image.style === style);
    return {
      style,
      map: bestOf(style) as Finished | null,
      state: tileStateOf(own, { isLocked, isBusy: isBusy(style) }),
    };
  });
  const finished = tiles.flatMap(({ map, state }) => (map && state === 'ready' ? [map] : []));

  function press({ style, map, state }: (typeof tiles)[number]): void {
    if (state === 'locked') tellLocked(style, 'styled_map', leave);
    else if (state === 'ready') choose(chosen?.style === style ? null : map);
    else void paintMap(scope, style, { stage, leave });
  }
  return (
    <View style={styles.picker}>
      <View style={styles.grid}>
        <PaintingTile
          name={t('style_picker.reset')}
          state="ready"
          sign={<Icon name="map" size={32} color="textSecondary" />}
          isSelected={!chosen}
          onPress={() => choose(null)}
        />
        {tiles.map((tile) => (
          <PaintingTile
            key={tile.style}
            name={nameOf(tile)}
            state={tile.state}
            picture={tile.map?.thumbnail_url || tile.map?.image_url}
            sign={<Text style={styles.emoji}>{MAP_STYLE_EMOJIS[tile.style]}</Text>}
            isSelected={chosen?.style === tile.style && tile.state === 'ready'}
            isSpent={quota?.quota_exceeded}
            onPress={() => press(tile)}
            onView={() => view(tile.map)}
          />
        ))}
      </View>
      <UnheardNotice studio={studio} />
      <QuotaLine quota={quota} signIn={() => leadToAccount('styled_map', leave)} />
      <StyledImageViewer
        images={finished}
        viewed={viewed}
        onView={view}
        nameOf={nameOf}
        shared={{ name: nameOfTrip(trip), link: tripLinkOf(trip) }}
        repaint={({ style }) =>
          () =>
            askForRepaint(() => {
              view(null);
              void paintMap(scope, style, { stage, leave });
            })
          }
        save={({ style }) =>
          savePaintings(
            getVariantsForStyle(images, style).map((map) => ({
              address: map.image_url!,
              prefix: `styled_map_${style}_${getEffectiveAspectRatio(map)}`,
            })),
          )
        }
      />
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { padding: space.xxl },
  picker: { gap: space.l },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: '3.5%', rowGap: space.l },
  emoji: { fontSize: 32, lineHeight: 42 },
});
