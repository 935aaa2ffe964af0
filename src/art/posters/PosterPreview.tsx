/*
 * Draws the layout of one poster with its current texts and turns presses on it into edits. Values
 * for both layouts are gathered once in shared; the map layout gets its route and legend on top,
 * the details layout its picks and stops. Pressed boxes open a sheet, while stars and stop toggles
 * are saved straight away. What is shown comes from the desk's state, so a change appears once the
 * desk has it.
 */
import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { dialog } from '@/core/ui/dialog';
import { useTablet } from '@/core/ui/useLayout';
import type { TripSummaryDayPick, TripSummaryVariant } from '@/records/tripSummary';

import { DetailsTableLayoutPreview } from '../posterPreviews/DetailsTableLayoutPreview';
import { ItineraryMapLayoutPreview } from '../posterPreviews/ItineraryMapLayoutPreview';
import { VARIANT_RATIOS } from '../styles/variants';
import { nextDayRouteParts, readArea, writeArea } from './posterAreas';
import { recommendStop } from './posterCalls';
import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';

interface Props {
  page: PosterPage;
  variant: TripSummaryVariant;
  fitBox?: { width: number; height: number };
}

/** The poster as it will be, to press and write on. */
export function PosterPreview({ page, variant, fitBox }: Props) {
  const t = useTexts(posterTexts);
  const { contentMaxWidth, isLandscape } = useTablet();
  const window = useWindowDimensions();
  const { text: signature } = useStore(page.desk.signature.store);
  // The stop whose star is being saved. The details layout ignores a press on that star until this
  // is null again.
  const [loadingPickId, setLoadingPick] = useState<number | null>(null);
  const { desk, state, dayId } = page;
  const { preview, defaults, written } = state;
  const overrides = written[variant].texts;
  // The thumbnail steps in while there is no full map.
  const map = preview?.selected_styled_map_url || preview?.selected_styled_map_thumbnail_url;
  // On a phone that lies on its side, room for an upright map that isn't there yet fills the window.
  const isLow = isLandscape && !fitBox;
  // A known ratio wins. With neither ratio nor map, a low window gets 'landscape'; otherwise this
  // ends up as false or undefined, and aspectRatio below becomes null.
  const ratio = preview?.selected_styled_map_aspect_ratio ?? (isLow && !map && 'landscape');

  // In a low window of 844 by 390 maxWidth is 390, the window's height. The signature from the
  // desk's own store comes before the one written for this variant. The short link is passed for
  // the whole trip and left empty for a day.
  const shared = {
    overrides,
    fitBox,
    maxWidth: isLow ? window.height : contentMaxWidth,
    titleDefault: defaults?.title || page.tripName,
    edgeColor: preview?.selected_styled_map_edge_color,
    aspectRatio: ratio ? VARIANT_RATIOS[ratio] : null,
    signature: signature || overrides.signature,
    shortLink: (dayId === null && defaults?.shareable_url) || '',
    onAreaTap: (key: string, payload?: object) => {
      const area = readArea(key, payload);
      // A key or payload that readArea can't make sense of opens nothing.
      if (area) page.open({ kind: 'area', variant, area });
    },
  };
  const notSaved = (error: unknown) => {
    console.warn('[posters] not saved:', error);
    dialog.notice(t('trip_summary_generator.error.toggle_failed'));
  };

  // The hooks are all above this return. One added below it would run for one variant and not for
  // the other, which React doesn't allow.
  if (variant === 'itinerary_map')
    return (
      <ItineraryMapLayoutPreview
        {...shared}
        styledMapUrl={map}
        way={page.way}
        highlightsDefault={defaults?.highlights}
        legendDefault={defaults?.day_legend_label}
        dayRouteChain={defaults?.day_route_chain ?? []}
        locator={defaults?.locator}
      />
    );

  // The pick arrives with its star already turned around, so creator_recommended is the value to
  // save and must not be negated here.
  async function star(pick: TripSummaryDayPick): Promise<void> {
    const { user_day_itinerary_id: day, trip_day_destination_id: stop } = pick;
    if (!day || !stop) return;
    setLoadingPick(stop);
    try {
      await recommendStop(day, stop, !!pick.creator_recommended);
      // The sections are drawn from the defaults, so these are read again before the star is
      // released. Otherwise it would show its old state for a moment and could be pressed again.
      await desk.readDefaults();
    } catch (error) {
      notSaved(error);
    }
    // Reached after success and failure alike, as the catch doesn't throw again.
    setLoadingPick(null);
  }

  function keepStop({ day_index: day, name, kept }: StopToggle): void {
    // Stops without a label drop out, since the route is stored by name.
    const all = (defaults?.stops ?? []).flatMap(({ label }) => label || []);
    desk
      .edit(variant, (before) => {
        // Reads from before, not from overrides, so two quick toggles build on each other. With
        // nothing written for the day, all stops count as kept; ?? leaves a saved empty list as it
        // is, so "none kept" isn't mistaken for "nothing written".
        const current = before.day_route_chain?.[day]?.parts ?? all;
        const parts = nextDayRouteParts(all, current, name, kept);
        return writeArea(before, { key: 'day_route_chain', day, parts }, parts);
      })
      .catch(notSaved);
  }

  // The details layout also shows which stops the map poster keeps, so this looks into the texts
  // of the other variant. If the first entry of the default route has day_index 2, the parts
  // written under '2' are taken. They are passed on for a day and not for the whole trip.
  const firstDay = defaults?.day_route_chain?.[0]?.day_index;
  const onMap = written.itinerary_map.texts.day_route_chain?.[firstDay ?? ''];
  return (
    <DetailsTableLayoutPreview
      {...shared}
      sections={defaults?.sections ?? []}
      stops={defaults?.stops ?? []}
      reasonsDefault={defaults?.reasons ?? ''}
      loadingPickId={loadingPickId}
      onPickToggle={(pick) => void star(pick)}
      onPickEdit={(pick) => page.open({ kind: 'pick', pick })}
      onStopToggle={dayId === null ? undefined : keepStop}
      mapKeptStops={dayId === null ? undefined : onMap?.parts}
    />
  );
}

interface StopToggle {
  day_index: number;
  name: string;
  kept: boolean;
}
