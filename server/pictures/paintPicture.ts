/*
 * Paints one picture for a subject and returns it as PNG bytes. The seed starts a single random
 * generator that picks the palette, feeds the scene, decides on mirroring and drives the grain.
 * Because they all share one sequence, an added or moved draw changes everything random that
 * follows it. The sky goes down first, the subject's painter works over it, and the mirroring and
 * grain treat the finished picture.
 */
import { randomFrom } from '../map/random';
import { Canvas } from './canvas';
import palettes from './palettes.json';
import { encodePng } from './png';
import { Scene } from './scenery';
import * as civic from './subjects/civic';
import * as emblems from './subjects/emblems';
import * as landmarks from './subjects/landmarks';
import * as nature from './subjects/nature';
import * as sacred from './subjects/sacred';
import { meal } from './subjects/table';
import * as town from './subjects/town';

type Subject = (scene: Scene) => void;

/**
 * Several keys may share a painter, as area, neighborhood and street do. The keys are also the
 * list that subjectNames gives out.
 */
const SUBJECTS: Record<string, Subject> = {
  airport: nature.airport,
  ancient_temple: sacred.ancientTemple,
  aquarium: nature.aquarium,
  area: town.street,
  arena: landmarks.arenaMonument,
  beach: nature.beach,
  bridge: landmarks.stoneBridge,
  castle: landmarks.castle,
  church: sacred.church,
  city: town.cityView,
  clock_tower: emblems.clockTower,
  column: landmarks.columnMonument,
  cruise: nature.cruise,
  dome_church: sacred.domeChurch,
  gallery: civic.gallery,
  garden: nature.garden,
  gondola: emblems.gondola,
  hotel: civic.hotel,
  iron_tower: emblems.ironTower,
  island: nature.island,
  lake: nature.lake,
  library: civic.library,
  market: town.market,
  monument: landmarks.monument,
  mosque: sacred.mosque,
  mountain: nature.mountain,
  museum: civic.museum,
  neighborhood: town.street,
  nightlife: town.nightlife,
  pagoda: sacred.pagoda,
  palace: civic.palace,
  park: nature.park,
  pyramids: landmarks.pyramids,
  restaurant: meal,
  shopping: town.shopping,
  sky_garden: emblems.skyGarden,
  skyscrapers: emblems.skyscrapers,
  square: town.square,
  stadium: landmarks.stadium,
  station: civic.station,
  street: town.street,
  stupa: sacred.stupa,
  suspension_bridge: landmarks.suspensionBridge,
  tall_tower: emblems.tallTower,
  theatre: civic.theatre,
  theme_park: landmarks.themePark,
  tower_church: sacred.towerChurch,
  tram: emblems.tram,
  triumphal_arch: landmarks.archMonument,
  viewpoint: landmarks.viewpoint,
  waterfall: nature.waterfall,
  white_sails: emblems.whiteSails,
  windmills: emblems.windmills,
  zoo: nature.zoo,
};

const NIGHT = palettes.length - 1;
const SEA = 4;

/** The same seed always gives the same picture. */
export function paintPicture(subject: string, seed: string, width: number): Buffer {
  const random = randomFrom(seed);
  // The last palette is kept out of the draw: with 8 palettes NIGHT is 7 and the mood is 0 to 6.
  // The draw happens even when the subject fixes its own palette, so later draws keep their place
  // in the sequence.
  const mood = Math.floor(random() * NIGHT);
  const palette = palettes[subject === 'nightlife' ? NIGHT : subject === 'aquarium' ? SEA : mood];
  const canvas = new Canvas(width);
  const scene = new Scene(canvas, palette, random);
  scene.sky();
  // A subject without an entry is painted as a city view.
  (SUBJECTS[subject] ?? town.cityView)(scene);
  if (random() < 0.5) canvas.mirror();
  canvas.grain(random);
  return encodePng(canvas.width, canvas.height, canvas.pixels);
}

export const subjectNames = (): string[] => Object.keys(SUBJECTS);
