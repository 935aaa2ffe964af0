import jpeg from 'jpeg-js';
import { holdDate } from '@/platform/clock/clock.testkit';
import type { StyledAvatar, StyledMap } from '../../src/records/styledMap';
import { rgb } from '../invented/pictures/canvas';
import { MAP_PAINTS } from './painting/mapStyles';
import type { RunningServer } from '../startServer';
import { openPhone, startTestServer } from '../testing/phone';

let server: RunningServer;
beforeAll(holdDate);
beforeEach(async () => {
  server = await startTestServer({ planSeconds: 10 });
});
afterEach(() => server.close());

async function traveller(name = 'maya') {
  const { token, user } = await openPhone(server.origin).post('/dev/sample', { name });
  const phone = openPhone(server.origin, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await phone.get(list);
  const trip = trips.find((one: { name: string }) => /Lisbon/.test(one.name));
  const path = `${list}/${trip.id}`;
  const maps = `/api/mobile${path}/styled_maps`;
  return {
    ...phone,
    user,
    path,
    maps,
    left: async (): Promise<number> => (await phone.get(maps)).quota_info.remaining,
    painted: async (): Promise<StyledMap[]> => (await phone.get(maps)).styled_maps,
    letPass: (seconds: number) => phone.post('/dev/clock', { addMs: seconds * 1000 }),
  };
}

const statuses = (maps: StyledMap[]) => maps.map(({ status }) => status);

test('each press costs one of the month, and pressing again meanwhile costs nothing', async () => {
  const phone = await traveller();
  const paint = (wish: object) => phone.call('POST', phone.maps, wish);
  const before = await phone.left();
  expect(await phone.painted()).toEqual([]);

  await phone.post('/dev/misbehave', {
    match: '^.*styled_maps',
    method: 'POST',
    loseAnswer: true,
    times: 1,
  });
  await expect(paint({ style: 'vintage' })).rejects.toThrow();
  const again = await Promise.all([1, 2].map(() => paint({ style: 'vintage' })));
  expect(again.map(({ status }) => status)).toEqual([202, 202]);
  expect(statuses(await phone.painted())).toEqual(['pending', 'pending', 'pending']);
  expect(await phone.left()).toBe(before - 1);

  await phone.letPass(60);
  expect(statuses(await phone.painted())).toEqual(['completed', 'completed', 'completed']);
  await paint({ style: 'vintage', aspect_ratio: 'landscape' });
  expect(statuses(await phone.painted()).sort()).toEqual(['completed', 'completed', 'pending']);
  expect(await phone.left()).toBe(before - 2);
});

test('what is refused or fails costs nothing, and a month holds so many and no more', async () => {
  const phone = await traveller();
  const paint = (style: string) => phone.call('POST', phone.maps, { style });
  const before = await phone.left();
  const refused = await paint('plushie');
  expect(refused).toMatchObject({ status: 403, body: { requires_upgrade: true } });
  expect(refused.body.error).toMatch(/requires/);
  expect((await paint('../formal')).status).toBe(422);

  await phone.post('/dev/painting', { fails: 'cinematic' });
  await paint('formal');
  await phone.letPass(60);
  expect(statuses(await phone.painted())).toEqual(['completed', 'failed', 'completed']);
  expect(await phone.left()).toBe(before);

  for (let i = 0; i < before; i++) {
    expect((await paint('formal')).status).toBe(202);
    await phone.letPass(60);
  }
  const over = await paint('formal');
  expect([over.status, over.body.error]).toEqual([429, expect.stringMatching(/limit/)]);
  expect(statuses(await phone.painted())).toEqual(['completed', 'completed', 'completed']);
  await phone.letPass(31 * 86_400);
  expect(await phone.left()).toBe(before);
});

test('a painted map shows each stop where its bounds say, and goes with the trip', async () => {
  const phone = await traveller();
  await phone.post(phone.maps, { style: 'pixel_art', aspect_ratio: 'landscape' });
  await phone.letPass(60);
  const [map] = await phone.painted();
  const file = await fetch(map.image_url!);
  const { width, height, data } = jpeg.decode(Buffer.from(await file.arrayBuffer()));
  expect({ width, height }).toEqual(map.dimensions);

  const { route } = await phone.get(phone.path);
  const { ne_lat, ne_lng, sw_lat, sw_lng } = map.cropped_bounds!;
  const down = (lat: number) => Math.asinh(Math.tan((lat * Math.PI) / 180));
  const fill = rgb(MAP_PAINTS.pixel_art.stop.fill);
  for (const { latitude, longitude } of route) {
    const x = ((longitude - sw_lng) / (ne_lng - sw_lng)) * width;
    const y = ((down(ne_lat) - down(latitude)) / (down(ne_lat) - down(sw_lat))) * height;
    // Beside the dot in the middle of the mark.
    const at = (Math.round(y) * width + Math.round(x + 9)) * 4;
    const away = fill.map((tone, i) => Math.abs(tone - data[at + i]));
    expect(Math.max(...away)).toBeLessThan(40);
  }

  await phone.call('PATCH', `/api/mobile${phone.path}`, {
    user_trip_preference: { map_style: 'pixel_art' },
  });
  const chosen = await phone.get(phone.path);
  expect(chosen).toMatchObject({ map_style: 'pixel_art', styled_map_url: map.image_url });
  const stranger = openPhone(server.origin);
  await stranger.beGuest();
  expect((await stranger.call('GET', phone.maps)).status).toBe(404);
});

test('a photo is painted, shown and taken back', async () => {
  const phone = await traveller();
  const avatars = '/api/mobile/auth/styled_avatars';
  const paint = () => phone.call('POST', avatars, { style: 'anime', regenerate: false });
  expect((await paint()).status).toBe(422);

  const side = 60;
  const photo = jpeg.encode({
    data: Buffer.alloc(side * side * 4, 120),
    width: side,
    height: side,
  });
  const form = new FormData();
  form.append(
    'avatar',
    new Blob([new Uint8Array(photo.data)], { type: 'image/jpeg' }),
    'avatar.jpeg',
  );
  const headers = { Authorization: `Bearer ${phone.token()}` };
  await fetch(`${server.origin}/api/mobile/auth/avatar`, { method: 'POST', headers, body: form });

  expect((await paint()).status).toBe(202);
  await phone.letPass(60);
  const [painted]: StyledAvatar[] = (await phone.get(avatars)).styled_avatars;
  expect((await fetch(painted.image_url!)).headers.get('Content-Type')).toBe('image/jpeg');
  expect((await paint()).body.error).toMatch(/already exists/);

  const { user } = (await phone.call('PUT', `${avatars}/${painted.id}/select`)).body;
  expect(user).toMatchObject({ avatar_source: 'styled', avatar_url: painted.image_url });
  expect(user.styled_avatars[0].is_primary).toBe(true);
  await phone.post(avatars, { style: 'anime', regenerate: true });
  expect((await phone.get(avatars)).styled_avatars).toMatchObject([{ status: 'pending' }]);
  expect((await fetch(user.avatar_url)).status).toBe(200);
  const { body } = await phone.call('PUT', `${avatars}/clear/select`);
  expect(body.user).toMatchObject({
    avatar_source: 'uploaded',
    avatar_url: user.original_avatar_url,
  });
});
