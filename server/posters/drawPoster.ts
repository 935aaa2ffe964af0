/*
 * Turns the content of a poster into one SVG. The content is laid out as a map poster or a table
 * poster, then each picture the layout asks for is turned into a data URL, and the SVG is written
 * with those in place of the addresses. The map has no address of its own, so a fixed key stands
 * for it from layout to drawing.
 */
import type { MapStyle } from '../../src/records/artStyles';
import { detailsTablePoster } from '../../src/posters/detailsTablePoster';
import { itineraryMapPoster } from '../../src/posters/itineraryMapPoster';
import type { Poster } from '../../src/posters/poster.types';
import { posterSvg } from '../../src/posters/posterSvg';
import { sizeOf } from '../art/painting/frame';
import { MAP_PAINTS } from '../art/painting/mapStyles';
import { paintMap } from '../art/painting/paintMap';
import { paintPicture } from '../invented/pictures/paintPicture';
import { placePicture } from '../invented/pictures/pictureRoutes';
import type { PosterContent } from './posters';

const MAP = 'map';
const PHOTO_WIDTH = 480;

function posterOf(content: PosterContent, style: MapStyle): Poster {
  const { defaults, overrides, language, mapKeptStops, isDay, map } = content;
  const shared = {
    language,
    overrides,
    isPrinted: true,
    edgeColor: MAP_PAINTS[style].water[1],
    titleDefault: defaults.title,
    signature: overrides.signature,
    shortLink: defaults.shareable_url,
  };
  if (content.variant === 'itinerary_map') {
    // The shape of the map's frame comes from the same ratio that paintMap gets later, so the two
    // have to be changed together.
    const { width, height } = sizeOf(map.ratio);
    return itineraryMapPoster({
      ...shared,
      styledMapUrl: MAP,
      highlightsDefault: defaults.highlights,
      legendDefault: defaults.day_legend_label,
      dayRouteChain: defaults.day_route_chain,
      locator: defaults.locator,
      aspectRatio: width / height,
    });
  }
  const { sections, stops, reasons } = defaults;
  const kept = { mapKeptStops, canToggle: isDay };
  return detailsTablePoster({ ...shared, ...kept, sections, stops, reasonsDefault: reasons });
}

const asData = (type: string, bytes: Buffer) => `data:${type};base64,${bytes.toString('base64')}`;

/** A photo of this server. Others aren't fetched: their addresses come from outside. */
function photo(url: string): string {
  // Only the number in the path is used, to paint the picture here again. An address that doesn't
  // match or a number without a picture gives an empty string, and the poster is drawn all the
  // same.
  const id = /\/pictures\/place\/(\d+)\.png/.exec(url)?.[1];
  const picture = id ? placePicture(Number(id)) : null;
  if (!picture) return '';
  return asData('image/png', paintPicture(picture, PHOTO_WIDTH));
}

/** The poster as one file that holds all its pictures. */
export async function drawPoster(content: PosterContent, style: MapStyle, width: number) {
  const poster = posterOf(content, style);
  // The map is set after the photos, so that its painting replaces the empty string if the layout
  // lists its key among the pictures.
  const files = new Map(poster.pictures.map(({ url }) => [url, photo(url)]));
  if (poster.background) {
    files.set(MAP, asData('image/jpeg', await paintMap({ ...content.map, style })));
  }
  // The height follows from the layout's proportions: one of 1000 by 1500 drawn 360 wide is 540
  // high.
  const height = Math.round((width * poster.height) / poster.width);
  return { svg: posterSvg(poster, width, (url) => files.get(url) ?? ''), width, height };
}
