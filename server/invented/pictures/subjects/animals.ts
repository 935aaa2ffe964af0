import { mix } from '../canvas';
import type { Scene } from '../scenery';
import { band, oval, rect, curve } from '../shapes';

export function zoo(scene: Scene): void {
  const { accent, leaf, leafShade, detail, wall, roof } = scene.colours;
  scene.hills(500);
  scene.ridge(640, 30, { from: leaf, to: leafShade, top: 620, bottom: 800 }, 5);
  const giraffe = (x: number, foot: number, size: number) => {
    const at = (points: number[]) =>
      points.map((value, i) => (i % 2 === 0 ? x + value * size : foot + value * size));
    for (const leg of [-46, -32, 22, 36])
      scene.draw(at([leg, -130, leg + 12, -130, leg + 9, 0, leg + 1, 0]), accent);
    scene.draw(
      at([-56, -172, 30, -196, 58, -210, 92, -372, 118, -372, 74, -180, 50, -122, -48, -122]),
      accent,
    );
    scene.draw(at([86, -382, 108, -396, 156, -368, 150, -354, 108, -352]), accent);
    for (const horn of [94, 106])
      scene.draw(at([horn, -414, horn + 5, -414, horn + 5, -388, horn, -388]), detail);
    const spots = [
      [-34, -154],
      [-10, -146],
      [12, -168],
      [36, -150],
      [58, -186],
      [70, -230],
      [82, -276],
      [92, -320],
      [-20, -172],
    ];
    for (const [right, up] of spots)
      scene.draw(oval(x + right * size, foot + up * size, 10 * size, 8 * size), roof);
    scene.draw(oval(x + 122 * size, foot - 376 * size, 3.4 * size), detail);
  };
  scene.tree(950, 660, 400);
  giraffe(360, 690, 1.1);
  giraffe(620, 680, 0.78);
  scene.draw(rect(0, 700, 1200, 9), wall);
  scene.draw(rect(0, 736, 1200, 9), wall);
  for (let x = 20; x < 1200; x += 90) scene.draw(rect(x, 688, 12, 84), wall);
  scene.people(5, 790, 300, 1100);
}

export function aquarium(scene: Scene): void {
  const { accent, roof, wall, detail, leaf, sun } = scene.colours;
  const deep = mix(scene.colours.water, detail, 0.55);
  scene.draw(rect(0, 0, 1200, 800), {
    from: mix(scene.colours.water, sun, 0.25),
    to: deep,
    top: 0,
    bottom: 760,
  });
  for (const x of [180, 430, 700, 960])
    scene.draw([x, 0, x + 100, 0, x + 10, 800, x - 220, 800], sun, 0.09);
  const fish = (x: number, y: number, size: number, colour: string) => {
    scene.draw(oval(x, y, size, size * 0.56), colour);
    scene.draw(
      [
        x + size * 0.8,
        y,
        x + size * 1.55,
        y - size * 0.5,
        x + size * 1.38,
        y,
        x + size * 1.55,
        y + size * 0.5,
      ],
      colour,
    );
    scene.draw(
      [
        x - size * 0.2,
        y - size * 0.5,
        x + size * 0.5,
        y - size * 0.9,
        x + size * 0.5,
        y - size * 0.4,
      ],
      colour,
    );
    scene.draw(rect(x - size * 0.26, y - size * 0.5, size * 0.15, size), wall, 0.9);
    scene.draw(rect(x + size * 0.2, y - size * 0.5, size * 0.15, size), wall, 0.9);
    scene.draw(oval(x - size * 0.62, y - size * 0.1, size * 0.1), detail);
  };
  scene.draw(
    [
      ...curve([250, 300, 480, 210, 760, 230, 980, 320]),
      1090,
      250,
      1070,
      340,
      1100,
      400,
      960,
      352,
      760,
      380,
      480,
      390,
      300,
      350,
    ],
    mix(deep, scene.colours.water, 0.35),
  );
  scene.draw([300, 350, 480, 390, 700, 384, 480, 364], wall, 0.6);
  scene.draw([520, 370, 640, 368, 560, 460], mix(deep, detail, 0.2));
  scene.draw(oval(330, 318, 7), wall);
  fish(280, 520, 74, roof);
  fish(760, 560, 92, accent);
  for (let i = 0; i < 9; i++)
    fish(
      scene.between(80, 1100),
      scene.between(80, 640),
      scene.between(15, 28),
      scene.pick([accent, wall, roof]),
    );
  for (let i = 0; i < 15; i++) {
    const x = 20 + i * 86;
    const line: number[] = [];
    for (let step = 0; step <= 8; step++)
      line.push(x + Math.sin(step * 0.9 + i) * 17, 800 - step * scene.between(17, 27));
    scene.draw(band(line, 24, 5), i % 3 ? leaf : roof);
  }
  for (let i = 0; i < 24; i++)
    scene.draw(oval(scene.between(0, 1200), scene.between(40, 700), scene.between(3, 9)), sun, 0.4);
}
