/*
 * Pins down what `parseLocationInput` makes of pasted text, and how plus codes are written and
 * read. The tables go through `read`, which flattens a result into one line, so a row needs just a
 * text and the expected words. They cover bare coordinates, plus codes, names from the lines
 * above, and map links. One more test takes the plus code functions by themselves, and the last
 * feeds in random and very long texts to see that an answer comes soon and lies on the map.
 */
import { parseLocationInput } from './parseLocationInput';
import { decodePlusCode, encodePlusCode, isFullPlusCode, isShortPlusCode } from './plusCodes';

const near = { latitude: 48.85, longitude: 2.29 };
const TOWER = [48.8584, 2.2945] as const;
/**
 * A plus code stands for a cell and is read as its middle: (48.85825 + 48.858375) / 2 =
 * 48.8583125. That is why these rows can't expect TOWER.
 */
const CELL = [48.8583125, 2.2944375] as const;
const SHORT = 'https://maps.app.goo.gl/Ab12';

/** "48.8584 2.2945 decimal Eiffel Tower", or the reason why there is no point. */
function read(text: string, options?: Parameters<typeof parseLocationInput>[1]): string {
  const result = parseLocationInput(text, options);
  // Rounds to seven decimals, and the leading plus makes a number of it again, so '2.3000000' is
  // written as 2.3.
  const words = result.ok
    ? [...[result.latitude, result.longitude].map((n) => +n.toFixed(7)), result.format, result.name]
    : [result.reason, ...(result.reason === 'short_link' ? [result.url, result.name] : [])];
  // A missing name is left out, so such a line ends with the format.
  return words.filter((word) => word !== null && word !== undefined).join(' ');
}
const at = ([latitude, longitude]: readonly [number, number], rest: string) =>
  `${latitude} ${longitude} ${rest}`;

// Bare numbers are shared out evenly: '1 2 3 4 5 6' gives 1 + 2/60 + 3/3600 = 1.0341667 and 4 +
// 5/60 + 6/3600 = 4.085. A minus goes with S or W, where the value stays negative, but contradicts
// N and E. The row in fullwidth digits fails at its full stops, for which `normalizeText` has no
// plain sign.
test.each([
  ['48.8584, 2.2945', at(TOWER, 'decimal')],
  ['48,8584 2,2945', at(TOWER, 'decimal')],
  ['−33.8688 151.2093', '-33.8688 151.2093 decimal'],
  ['48°51′30″N 2°17′40″E', '48.8583333 2.2944444 dms'],
  ['48º51’30’’ N, 2º17’40” E', '48.8583333 2.2944444 dms'],
  ["N48°51.5' E2°17.6'", '48.8583333 2.2933333 dms'],
  ['48 51 30 N 2 17 40 E', '48.8583333 2.2944444 dms'],
  ['2.2945 E, 48.8584 N', at(TOWER, 'decimal')],
  ['33.8688° S, 151.2093° E', '-33.8688 151.2093 decimal'],
  ['−12 S, 45 W', '-12 -45 decimal'],
  ['12 N, −45 E', 'unrecognized'],
  ['lat: 48.8584 lng: 2.2945', at(TOWER, 'decimal')],
  ['(48.8584, 2.2945)', at(TOWER, 'decimal')],
  ['48.8584/2.2945', at(TOWER, 'decimal')],
  ['٤٨٫٨٥٨٤، ٢٫٢٩٤٥', at(TOWER, 'decimal')],
  ['۴۸٫۸۵۸۴، ۲٫۲۹۴۵', at(TOWER, 'decimal')],
  ['４８．８５，２．２９', 'unrecognized'],
  ['1 2 3 4 5 6', '1.0341667 4.085 dms'],
  ['12 30, 45', '12.5 45 dms'],
  ["12°30' 45°10'", '12.5 45.1666667 dms'],
  ['12.5°, 45', '12.5 45 decimal'],
  ['12.5 30, 45', 'unrecognized'],
  ['1 2 3', 'unrecognized'],
  ['12 30 45°', 'unrecognized'],
  ['12 75, 45 10', 'unrecognized'],
  ['91, 10', 'out_of_range'],
  ['48.8584 N 2.2945 N', 'unrecognized'],
  ['48.8584, 2.2945, 10', 'unrecognized'],
  ['− 12.5, 45', '-12.5 45 decimal'],
  ['- (12.5), 45', 'unrecognized'],
  ['12.5 N 45.3 E approx', 'unrecognized'],
  ['gps:', 'unrecognized'],
  [' \n ', 'empty'],
])('reads coordinates: %s', (text, expected) => expect(read(text)).toBe(expected));

// '8FW40000+' is filled up with zeros and covers a whole degree each way, so its middle is 48.5,
// 2.5. A short code needs `near`, and a `near` whose longitude isn't a number counts as none.
test.each([
  ['8FW4V75V+8Q', at(CELL, 'plus_code')],
  ['Meet at 8fw4v75v+8q, Paris', at(CELL, 'plus_code')],
  ['8FW40000+', '48.5 2.5 plus_code'],
  ['Eiffel Tower\n8FW4V75V+8Q', at(CELL, 'plus_code')],
  ['V75V+8Q Paris', at(CELL, 'plus_code'), { near }],
  ['V75V+8Q', 'needs_reference'],
  ['V75V+8Q', 'needs_reference', { near: { latitude: 48.85, longitude: '' } }],
  ['9G8F+6X', '47.3655625 8.5249375 plus_code', { near: { latitude: 47.4, longitude: 8.6 } }],
])('reads plus codes: %s', (text, expected, options: object = {}) =>
  expect(read(text, options)).toBe(expected),
);

// A name may have 120 characters; one of 121 is dropped while the point is kept. 'Location:' is
// passed over for the line above it, and a line that is only a number gives no name. Words on the
// same line as the coordinates make the text unreadable.
test.each([
  ['Eiffel Tower\nLocation:\n48.8584, 2.2945', at(TOWER, 'decimal Eiffel Tower')],
  ['Eiffel Tower 48.8584, 2.2945', 'unrecognized'],
  ['Eiffel Tower\n91, 10', 'out_of_range'],
  [`${'a'.repeat(120)}\r\n48.8584, 2.2945`, at(TOWER, `decimal ${'a'.repeat(120)}`)],
  [`${'a'.repeat(121)}\n48.8584, 2.2945`, at(TOWER, 'decimal')],
  ['12.34\n48.8584, 2.2945', at(TOWER, 'decimal')],
])('takes a name from the lines above: %s', (text, expected) => expect(read(text)).toBe(expected));

const google = 'https://www.google.com/maps';
const apple = 'https://maps.apple.com/';
test.each([
  ['geo:48.8584,2.2945', at(TOWER, 'geo_uri')],
  ['GEO:48.8584,2.2945;u=35?z=17\nsecond line', at(TOWER, 'geo_uri')],
  ['geo:0,0?q=48.8584,2.2945(Eiffel Tower)', at(TOWER, 'geo_uri Eiffel Tower')],
  ['geo:48.85,2.29?q=Eiffel Tower', '48.85 2.29 geo_uri Eiffel Tower'],
  ['geo:0,0?q=91,10', 'out_of_range'],
  // It asks to search for the tower, which isn't in the Gulf of Guinea.
  ['geo:0,0?q=Eiffel+Tower', 'unrecognized'],
  ['geo:48.8', 'unrecognized'],
  ['geo:91,0', 'out_of_range'],

  [SHORT, `short_link ${SHORT}`],
  [`Eiffel Tower\n${SHORT}`, `short_link ${SHORT} Eiffel Tower`],
  ['maps.app.goo.gl/Ab12', `short_link ${SHORT}`],
  ['https://g.co/kgs/Ab12', 'short_link https://g.co/kgs/Ab12'],
  [`${apple}p/Ab12`, `short_link ${apple}p/Ab12`],
  // A browser goes to the host before the backslash.
  ['https://evil.example\\@maps.app.goo.gl/Ab12', 'unrecognized'],

  ['https://plus.codes/8FW4V75V+8Q', at(CELL, 'plus_code')],
  ['https://plus.codes/V75V+8Q', 'needs_reference'],
  ['https://www.plus.codes/8FW4V75V+8Q', 'unrecognized'],

  [
    `${google}/place/Eiffel+Tower/@48.8583701,2.2919064,17z/data=!3m1!4b1!8m2!3d48.8583701!4d2.2944813`,
    '48.8583701 2.2944813 google_link Eiffel Tower',
  ],
  [`Eiffel Tower\n${google}/@48.85,2.29,15z`, '48.85 2.29 google_link Eiffel Tower'],
  [
    `Eiffel Tower\n${google}/place/Tour+Eiffel/@48.85,2.29,15z`,
    '48.85 2.29 google_link Tour Eiffel',
  ],
  [`${google}/search/Eiffel+Tower/@48.85,2.29,15z`, '48.85 2.29 google_link'],
  [`${google}?q=Eiffel+Tower&ll=48.85,2.29`, '48.85 2.29 google_link Eiffel Tower'],
  ['https://maps.google.com/maps?q=48.8584%2C2.2945&z=17&hl=en', at(TOWER, 'whatsapp')],
  ['https://maps.google.com/maps?q=48.8584,2.2945', at(TOWER, 'google_link')],
  [`${google}/search/?api=1&query=48.8584,2.2945`, at(TOWER, 'google_link')],
  [`${google}/dir/48.85,2.29/48.86,2.30/@48.8,2.3,14z/data=!4m2`, '48.86 2.3 google_link'],
  [
    'https://www.google.co.uk/maps/place/48%C2%B051%2730%22N+2%C2%B017%2740%22E',
    '48.8583333 2.2944444 google_link',
  ],
  [`${google}?q=loc:48.85,2.29`, '48.85 2.29 google_link'],
  [`${google}?q=V75V%2B8Q`, 'needs_reference'],
  [`${google}/place/Eiffel+Tower/`, 'unrecognized'],

  [`${apple}?ll=48.8584,2.2945&q=Eiffel%20Tower`, at(TOWER, 'apple_link Eiffel Tower')],
  [`${apple}?address=Paris&coordinate=48.8584,2.2945&name=Tour`, at(TOWER, 'apple_link Tour')],
  [`"${apple}?ll=200,10"`, 'out_of_range'],
  [`Eiffel Tower:\n<${apple}?ll=48.8584,2.2945>.`, at(TOWER, 'apple_link')],
  ['https://me@maps.apple.com:443/?ll=48.8584,2.2945', at(TOWER, 'apple_link')],
  ['https://www.maps.apple.com/?ll=48.8584,2.2945', 'unrecognized'],

  ['https://example.com/a 48.8584, 2.2945', at(TOWER, 'decimal')],
  ['Meet here (https://example.com/a)', 'unrecognized'],
  [`https://example.com/a ${apple}?ll=48.8584,2.2945`, 'unrecognized'],
])('reads map links: %s', (text, expected) => expect(read(text)).toBe(expected));

test('writes and reads plus codes of every length', () => {
  const [latitude, longitude] = [48.8583701, 2.2944813];
  // Lengths below 8 are filled up with zeros before the plus, and 20 gives the same code as 15,
  // the longest there is.
  const codes = [2, 4, 8, 10, 11, 15, 20].map((n) => encodePlusCode(latitude, longitude, n));
  expect(codes).toEqual([
    '8F000000+',
    '8FW40000+',
    '8FW4V75V+',
    '8FW4V75V+8Q',
    '8FW4V75V+8QX',
    ...['8FW4V75V+8QXV43G', '8FW4V75V+8QXV43G'],
  ]);
  for (const code of codes) {
    // Every code must hold the point it was made from, with the lower edge counted as inside the
    // cell and the upper edge as outside.
    const { latitudeLo, latitudeHi, longitudeLo, longitudeHi } = decodePlusCode(code)!;
    expect(latitudeLo <= latitude && latitude < latitudeHi).toBe(true);
    expect(longitudeLo <= longitude && longitude < longitudeHi).toBe(true);
  }
  // Small letters read like capitals. With ten signs a cell measures 0.000125 degrees each way.
  expect(decodePlusCode('8fw4v75v+8q')).toEqual({
    latitude: CELL[0],
    longitude: CELL[1],
    codeLength: 10,
    latitudeLo: 48.85825,
    latitudeHi: 48.858375,
    longitudeLo: 2.294375,
    longitudeHi: 2.2945,
  });
  // The north pole falls into the topmost row of cells, as none begins at 90. Longitudes wrap
  // round: 180 is written like -180, and 362.2944813 like 2.2944813.
  const corners = [
    [0, 0],
    [90, 180],
    [-90, -180],
    [48.8583701, 362.2944813],
  ] as const;
  expect(corners.map(([north, east]) => encodePlusCode(north, east))).toEqual([
    ...['6FG22222+22', 'C2X2X2X2+X2', '22222222+22', '8FW4V75V+8Q'],
  ]);
  // Up to ten, the signs come in pairs of one for latitude and one for longitude, so an odd length
  // such as 3 is refused.
  expect(() => encodePlusCode(1, 1, 3)).toThrow('invalid code length 3');

  const kinds = (code: string) => [isFullPlusCode(code), isShortPlusCode(code)];
  expect(kinds('V75V+8Q')).toEqual([false, true]);
  // In turn: a lone sign after the plus, an odd count before it, a zero at the start, signs after
  // the filling zeros, two pluses, a first sign that would lie beyond the pole, and no signs at
  // all.
  for (const wrong of [
    '8FW4V75V+8',
    '8FW4000+',
    '0FW4V75V+8Q',
    '8FW40000+8Q',
    'V+75V+8Q',
    'WFW4V75V+8Q',
    '+',
  ])
    expect([wrong, ...kinds(wrong)]).toEqual([wrong, false, false]);
});

/** The same numbers in every run. */
function dice(seed: number) {
  return (sides: number): number => {
    // `Math.imul` keeps the low 32 bits exact, where a plain product would lose some, and `>>> 0`
    // makes the result non-negative.
    seed = (Math.imul(seed, 1103515245) + 12345) >>> 0;
    // Leaves out the lowest eight bits, which repeat after few steps in a generator of this kind.
    return (seed >>> 8) % sides;
  };
}

test('whatever is pasted gives an answer, and soon', () => {
  const roll = dice(7);
  const pieces = [
    ...'0123456789 .,;:+-−°′″\'"()[]{}<>/\\?&=%#@!~\n\t\u00a0٤۴４NSEWnsew😀\ud800',
    ...['48.8584', '2.2945', 'lat', 'geo:', 'loc:', 'https://', `${google}/place/`, apple, SHORT],
    ...[
      '!3d1!4d2',
      '/@1,2',
      '%2C',
      '%E0%A4%A',
      'q=',
      'll=',
      '8FW4V75V+8Q',
      'V75V+',
      '\r\n',
      'Café',
    ],
  ];
  const any = () => pieces[roll(pieces.length)];
  function paste(text: string) {
    let result = null;
    // A busy machine may stop for longer than that, but not ten times.
    for (let tries = 0; !result && tries < 10; tries++) {
      const begin = performance.now();
      const answer = parseLocationInput(text, { near });
      // Only an answer within 50 milliseconds is kept, so ten slow tries in a row leave `result`
      // null and fail the test.
      if (performance.now() - begin < 50) result = answer;
    }
    if (!result) throw new Error(`Slow to read: ${JSON.stringify(text.slice(0, 60))}`);
    if (!result.ok) return expect(result.reason).toMatch(/^[a-z_]+$/);
    // Holds for every point that is returned, because one off the map has to come back as
    // 'out_of_range' instead.
    expect(Math.abs(result.latitude)).toBeLessThanOrEqual(90);
    expect(Math.abs(result.longitude)).toBeLessThanOrEqual(180);
  }
  // `roll(14)` gives 0 to 13, so each text has 1 to 14 pieces and is never without any.
  for (let i = 0; i < 20_000; i++) paste(Array.from({ length: 1 + roll(14) }, any).join(''));
  // One or two signs over and over are what makes a careless pattern slow.
  for (const one of pieces)
    for (const prefix of ['', '1', apple, `${google}?q=`])
      paste(prefix + (one + any()).repeat(9000) + '1');
});
