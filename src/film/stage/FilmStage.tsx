import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/core/tools/useStore';
import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { createGifts, GiverProvider } from '@/maps/view/layerGifts';
import { OnGround } from '@/maps/view/layerParts';
import { mapContents } from '@/maps/view/mapContents';
import type { Size } from '@/maps/view/mapPoints';
import { mapTexts } from '@/maps/view/mapTexts';
import { mapColors } from '@/maps/view/SketchLand';
import { SketchMap, sketchSurface } from '@/maps/view/SketchMap';
import { Ground } from '@/maps/view/surface';
import { useMapEngine } from '@/maps/view/useMapEngine';
import { useMapStyle } from '@/maps/view/useMapStyle';
import { useRouteCamera } from '@/maps/view/useRouteCamera';
import type { DayMapPin } from '@/pins/pin.types';
import { isRightToLeft } from '@/platform/language/direction';
import { even, type Insets } from '@/platform/map/map.types';
import type { Position } from '@/trips/facts/position';

import type { FilmPlayer } from '../engine/film.types';
import { type FilmOnMap, filmOnMap } from './filmOnMap';
import { FilmBrand } from './FilmBrand';
import { FilmOnGround } from './FilmOnGround';
import { HereOnStage } from './HereOnStage';
import { boundsOnPainting, boxOf, paintedStyle, type Painting } from './paintedGround';
import { PaintedPaper } from './PaintedPaper';
import { stageFrame } from './stageFrame';

interface Props {
  player: FilmPlayer;
  tripId: number | null;
  isOffline?: boolean;
  /** What of the stage lies under a header, cards and buttons. */
  covered?: Insets;
  /** The address of the picture that rides along. */
  avatar?: string | null;
  /** In place of the usual map. */
  painting?: Painting | null;
  /** Those of a single day. */
  pins?: DayMapPin[];
  /** What the map shows of a day without stops. */
  around?: Position[];
  /** Fingers don't move the map, and nobody sees where the phone is. */
  isStill?: boolean;
}

/** The map on which a film plays. It shows the whole way from the beginning. */
export function FilmStage({ covered = even(0), around, ...rest }: Props) {
  const { film } = useStore(rest.player);
  const drawn = filmOnMap(film, around);
  const [room, setRoom] = useState<Size | null>(null);
  const { colorScheme } = useColors();
  return (
    <View
      style={[styles.stage, { backgroundColor: mapColors[colorScheme].sea }]}
      onLayout={({ nativeEvent }) => setRoom({ ...nativeEvent.layout })}
    >
      {room && drawn && <StageMap drawn={drawn} covered={covered} room={room} {...rest} />}
    </View>
  );
}

interface MapProps extends Omit<Props, 'around'> {
  drawn: FilmOnMap;
  covered: Insets;
  room: Size;
}

function StageMap({ player, drawn, tripId, isOffline = false, covered, room, ...more }: MapProps) {
  const { isStill, painting, ...shown } = more;
  const { run } = useStore(player);
  const t = useTexts(mapTexts);
  const { style, mapKey, fail } = useGround(tripId, isOffline, painting, drawn);
  // Google's map lays no pictures under a way.
  const { engine, leaveGoogle } = useMapEngine(isOffline || !!painting);
  const Content = engine && mapContents[engine];
  const key = `${engine}-${mapKey}`;
  const [readyKey, setReadyKey] = useState<string | null>(null);
  const isReady = !!style && readyKey === key;

  const picture = painting && boxOf(painting, drawn.toPoint);
  const bounds = picture ? boundsOnPainting(drawn.bounds, picture) : drawn.bounds;
  const { insets, height, zoom: firstZoom } = stageFrame(bounds, covered, room);
  const { setCamera, zoom, showRoute, followRoute, rest } = useRouteCamera(
    bounds,
    insets,
    `${run}`,
  );
  const follow = useEffectEvent(followRoute);
  const edges = Object.values(insets).join();
  useEffect(() => follow(), [edges]);

  const isDrawn = isReady || style === null;
  useEffect(() => {
    if (isDrawn) player.mapIsDrawn();
  }, [isDrawn, player]);

  const [gifts] = useState(createGifts);
  const size = { width: room.width, height };
  const start = isRightToLeft() ? covered.right : covered.left;
  return (
    <View style={{ height }}>
      {style && Content && (
        <Content
          key={key}
          ref={setCamera}
          label={[t('map.title'), painting?.name].filter(Boolean).join(' · ')}
          mapStyle={style}
          bounds={bounds}
          insets={insets}
          sign={{ start: start + space.s, bottom: covered.bottom + space.s }}
          still={isStill}
          onReady={() => {
            showRoute(0);
            setReadyKey(key);
          }}
          onFail={(reason) => {
            if (engine === 'google') leaveGoogle(reason);
            else if (!isReady) fail(reason);
          }}
          onRest={rest}
          onResize={followRoute}
          gifts={gifts}
        />
      )}
      {!isReady && (
        <View style={StyleSheet.absoluteFill}>
          <SketchMap
            bounds={bounds}
            insets={insets}
            size={size}
            onPress={() => undefined}
            onLongPress={() => undefined}
          >
            {painting && picture && (
              <PaintedPaper
                {...painting}
                bounds={bounds}
                insets={insets}
                size={size}
                box={picture}
              />
            )}
            <Ground surface={sketchSurface} gifts={gifts} />
          </SketchMap>
        </View>
      )}
      <GiverProvider value={{ gifts, order: 0 }}>
        <OnGround>
          <FilmOnGround
            player={player}
            drawn={drawn}
            zoom={(isReady ? zoom : null) ?? firstZoom}
            {...shown}
          />
        </OnGround>
        {!isStill && <HereOnStage drawn={drawn} />}
      </GiverProvider>
      {engine === 'google' && <FilmBrand covered={covered} />}
    </View>
  );
}

/** What the film plays on: a painting, as long as it can be drawn, or the usual map. */
function useGround(
  tripId: number | null,
  isOffline: boolean,
  painting: Painting | null | undefined,
  { toPoint }: FilmOnMap,
) {
  const usual = useMapStyle(tripId, isOffline);
  const [failed, setFailed] = useState<string | null>(null);
  if (!painting) return usual;
  const { address } = painting;
  return {
    style: failed === address ? null : paintedStyle(painting, boxOf(painting, toPoint)),
    mapKey: address,
    fail(reason: unknown) {
      console.warn('[film] The painted map cannot be drawn:', reason);
      setFailed(address);
    },
  };
}

const styles = StyleSheet.create({ stage: { flex: 1, justifyContent: 'center' } });
