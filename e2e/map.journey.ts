/*
 * Uses the large map with and without a network, then checks that the view fits a road that
 * arrives before the map is ready. The first journey moves between the map, its days and its
 * stops. The second holds back two requests and lets them go in a fixed order, so that a race that
 * is otherwise left to chance goes the same way each time.
 */
import { journey } from './harness';

journey('the map names its stops, leads to them and draws the route offline', async (phone) => {
  await phone.type('Where would you like to go?', '5 days in Lisbon with food and art');
  await phone.press('Plan Trip');
  await phone.see(/^Day 2: /);

  await phone.offline();
  await phone.press('Open the map full screen');
  await phone.see('Your route, without the map');
  await phone.press(/^Day 5: /);
  await phone.see('Open day');
  await phone.screenshot('map offline');
  await phone.page.keyboard.press('Escape');
  await phone.press('Close the map');

  await phone.online();
  await phone.press('Open the map full screen');
  await phone.press('Show the whole route');
  await phone.screenshot('map full screen');
  await phone.press(/^Day 2: /);
  await phone.press('Open day');
  await phone.see('Day 2 of 5');
  await phone.press(/^Stop 2: /);
  await phone.screenshot('stop on the map');
  await phone.press(/: details$/);
  await phone.press('Next');
  await phone.see('Day 3 of 5');

  await phone.press('Open the map full screen');
  // Encoded as a whole, or its own `&` would end the `path` of the outer link and `destLng` would
  // be lost from it.
  const directions = encodeURIComponent('/navigation?destLat=38.71&destLng=-9.14');
  await phone.set.link(`mobile://goto?path=${directions}`);
  // They open over the map, not behind it.
  await phone.press('Close');
  await phone.see('Day 3 of 5');
});

journey('a road that is known before the map is there is seen whole', async (phone) => {
  const { page } = phone;
  let beginMap = () => {};
  let sendRoad = () => {};
  // The function given to a promise runs at once, so both names hold their real resolvers before a
  // request can call them.
  const mapBegan = new Promise<void>((done) => (beginMap = done));
  const roadSent = new Promise<void>((done) => (sendRoad = done));
  // Tells that the map has begun before it waits for the road. The other way round, the two
  // requests would wait for each other forever.
  await page.route('**/vendor/maplibre-gl.css', async (call) => {
    beginMap();
    await roadSent;
    await call.continue();
  });
  await page.route('**/direction_segments?*', async (call) => {
    const response = await call.fetch();
    const json = await response.json();
    const [{ lat, lng }] = json.segments[0].coordinates;
    // A detour 3 degrees to the south, over 300 km, put in as the second point. No stop lies
    // there, so a view fitted to the stops alone would miss it.
    json.segments[0].coordinates.splice(1, 0, { lat: lat - 3, lng });
    await mapBegan;
    await call.fulfill({ response, json });
    sendRoad();
  });

  await phone.type('Where would you like to go?', '3 days in Lisbon');
  await phone.press('Plan Trip');
  await phone.see(/^Day 2: /);
  const map = page.locator('.maplibregl-map');
  await phone.until('the stops make room for the road to the south', async () => {
    const [frame, ...stops] = await Promise.all(
      [map, ...(await map.getByRole('button', { name: /^Day / }).all())].map((one) =>
        one.boundingBox(),
      ),
    );
    // With the road reaching far down, the stops have to move into the upper half: in a frame from
    // 100 to 700, above 400. A box is null while its element isn't visible, and then the check is
    // made again.
    return (
      !!frame &&
      stops.length === 3 &&
      stops.every((stop) => !!stop && stop.y < frame.y + frame.height / 2)
    );
  });
});
