/*
 * Paints town scenes around a shared row of random houses, which is also exported for use behind
 * other views. A scene calls it after its hills and before the ground or water, since those cover
 * the foot of the row. Callers set foot line, span and height to push the row back or bring it
 * forward. Widths, roofs and colours come from the scene's random helpers, so the number of houses
 * is not fixed.
 */
import { mix, type Colour } from '../canvas';
import { GROUND, type Scene } from '../scenery';
import { arch, band, dome, oval, rect } from '../shapes';

/** A row of narrow gabled houses. */
export function houses(scene: Scene, foot: number, from = -30, to = 1230, tall = 300): void {
  const { wall, roof, accent, water, shade, detail } = scene.colours;
  const faces: Colour[] = [
    wall,
    mix(roof, wall, 0.45),
    mix(accent, wall, 0.3),
    mix(water, wall, 0.35),
    shade,
  ];
  let last = '';
  // Steps by the width just drawn, so houses touch. The last one starts before to but can overrun
  // it by nearly 150, which is why the default span goes past both edges of the canvas.
  for (let x = from; x < to;) {
    const wide = scene.between(92, 150);
    const top = foot - tall * scene.between(0.62, 1);
    let face = scene.pick(faces);
    // Prevents two neighbours of one colour by moving on to the next in the list, wrapping at the
    // end: a repeated shade at index 4 becomes (4 + 1) % 5 = 0, wall.
    if (face === last) face = faces[(faces.indexOf(face) + 1) % faces.length];
    last = face;
    scene.block(x, top, wide, foot, face);
    if (scene.random() < 0.6) {
      scene.draw([x - 6, top + 2, x + wide / 2, top - 58, x + wide + 6, top + 2], roof);
      scene.draw(
        [x + wide * 0.62, top + 2, x + wide / 2, top - 58, x + wide + 6, top + 2],
        mix(roof, detail, 0.3),
      );
    } else scene.draw(rect(x - 5, top - 12, wide + 10, 16), mix(roof, detail, 0.2));
    // Windows end at foot - 74, above the door (60 high) and the shop front (top at foot - 56).
    // Rows follow height: 300 gives round(3.33) = 3. A tall below about 73 could round to no rows.
    scene.windows(
      x + 8,
      top + 12,
      wide - 16,
      foot - 74,
      wide > 120 ? 3 : 2,
      Math.round((foot - top) / 90),
    );
    scene.draw(arch(x + wide * 0.3, foot, 30, 60), detail, 0.85);
    scene.draw(
      rect(x + wide * 0.54, foot - 56, wide * 0.34, 42),
      scene.colours.night ? accent : detail,
      0.8,
    );
    x += wide;
  }
}

export function street(scene: Scene): void {
  scene.hills(470);
  houses(scene, GROUND);
  const { shade, wall, ground, accent, roof, water } = scene.colours;
  scene.plain(GROUND, { from: mix(ground, shade, 0.45), to: ground, top: GROUND, bottom: 800 });
  for (const [fromY, toY] of [
    [300, 330],
    [360, 330],
  ]) {
    const line: number[] = [];
    for (let i = 0; i <= 12; i++) {
      const share = i / 12;
      line.push(1200 * share, fromY + (toY - fromY) * share + Math.sin(share * Math.PI) * 60);
    }
    scene.draw(band(line, 2.5), wall, 0.9);
    // Walks the flat x, y list two at a time and leaves out the first and last points, so the 13
    // points carry 11 flags.
    for (let i = 2; i < line.length - 2; i += 2) {
      const [x, y] = [line[i], line[i + 1]];
      scene.draw([x - 17, y, x + 17, y, x, y + 34], [accent, roof, water][(i / 2) % 3]);
    }
  }
  scene.people(9, GROUND + 60);
}

export function square(scene: Scene): void {
  const { wall, shade, water, ground, detail } = scene.colours;
  scene.hills(470);
  houses(scene, 600, -30, 1230, 250);
  scene.draw(rect(0, 598, 1200, 202), {
    from: mix(ground, shade, 0.6),
    to: mix(ground, shade, 0.25),
    top: 600,
    bottom: 800,
  });
  scene.draw(oval(600, 690, 230, 46), wall);
  scene.draw(oval(600, 682, 206, 36), water);
  scene.draw(rect(584, 520, 32, 160), shade);
  scene.draw(oval(600, 586, 92, 17), wall);
  scene.draw(oval(600, 582, 78, 11), water);
  scene.draw(oval(600, 512, 44, 10), wall);
  for (const side of [-1, 1]) {
    for (const [reach, from, to] of [
      [66, 508, 580],
      [150, 584, 680],
    ]) {
      const jet: number[] = [];
      for (let i = 0; i <= 8; i++) {
        const share = i / 8;
        // The sine term lifts the jet early and fades to zero, while the squared term brings it
        // down to land exactly on to. For the upper jet the height goes from 508 to about 488 at a
        // quarter of the way, then down to 580 in the bowl.
        jet.push(
          600 + side * reach * share,
          from - 46 * Math.sin(share * Math.PI) * (1 - share) + (to - from) * share * share,
        );
      }
      scene.draw(band(jet, 6, 3), scene.colours.sun, 0.85);
    }
  }
  scene.draw(oval(600, 498, 13), detail);
  scene.people(5, 650, 100, 380);
  scene.people(5, 650, 820, 1100);
}

/** A whole city at the water's edge. */
export function cityView(scene: Scene): void {
  const { hill, far, wall, roof, shade, detail, leaf } = scene.colours;
  scene.hills(470);
  scene.skyline(590, 230, mix(far, hill, 0.6), scene.colours.night);
  houses(scene, 640, -30, 1230, 190);
  // The tower and the domed hall are both placed from this one random value, so they move
  // together. At its largest, 700, the hall ends at 700 + 320 = 1020, still within the picture.
  const landmark = scene.between(430, 700);
  scene.block(landmark, 300, 76, 640);
  scene.draw([landmark - 8, 302, landmark + 38, 180, landmark + 84, 302], roof);
  scene.draw(oval(landmark + 38, 356, 23), shade);
  scene.draw(rect(landmark + 36, 340, 4, 18), detail);
  scene.draw(rect(landmark + 38, 355, 12, 4), detail);
  scene.draw(arch(landmark + 38, 470, 28, 66), detail, 0.8);
  scene.draw(dome(landmark + 250, 470, 70, 76), roof);
  scene.block(landmark + 180, 468, 140, 640);
  scene.windows(landmark + 186, 480, 128, 600, 4, 1, true);
  for (let i = 0; i < 11; i++) scene.draw(oval(i * 118 + scene.between(0, 40), 646, 36, 24), leaf);
  scene.draw(rect(0, 650, 1200, 14), wall);
  scene.water(664);
}
