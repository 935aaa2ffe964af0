import type { AnyPhone } from './anyPhone';
import { flyOverview } from './filmStops';
import { journey } from './harness';
import { signInAs } from './signInAs';

async function openFilm(phone: AnyPhone): Promise<void> {
  await phone.pressFirst('View Trip');
  await flyOverview(phone);
  await phone.see('Pause');
}

/** The browser’s recorder sees what is drawn in real time. */
const aMoment = () => new Promise((done) => setTimeout(done, 1500));

/** Records a film, whose upload is broken off, and kills the app. Answers the link to its video. */
async function shareFilm(phone: AnyPhone): Promise<string> {
  // Twelve days: a film that comes to its end ends its recording too.
  await signInAs(phone, 'rosa');
  await phone.open('/my-trips');
  await openFilm(phone);
  await phone.screenshot('film to record');
  await phone.tell('misbehave', { match: '/videos/upload', hold: true });
  await phone.press('Record a video');
  await phone.see('Recording. Tap to stop.');
  await aMoment();
  await phone.set.advance(8000);
  await aMoment();
  await phone.screenshot('film being recorded');
  await phone.press('Recording. Tap to stop.');
  await phone.press('Stop recording');
  await phone.see(/^Uploading your video/);
  await phone.screenshot('film being uploaded');
  await phone.offline();
  await phone.see('Your video will be uploaded when you’re online');
  await phone.close();

  await phone.open('/my-trips');
  await phone.online();
  await openFilm(phone);
  await phone.see(/^Uploading your video/);
  await phone.behave();
  await phone.see('Your video is ready to share');
  await phone.screenshot('film to share');
  await phone.press('Save to photos');
  await phone.see('The video is in your photos');
  await phone.press('OK');
  await phone.press('Create a public link');
  return phone.read(/^http.*\/videos\/\w+$/);
}

journey(
  'a film is recorded, its upload broken off and the app killed: friends see one video',
  async (phone) => {
    const videos = new Set<string>();
    phone.page.on('response', (answer) => {
      const session = /trip_videos\/(\d+)\/complete$/.exec(answer.url());
      if (session && answer.ok()) videos.add(session[1]);
    });
    const link = await shareFilm(phone);
    const friend = await phone.another();
    await friend.page.goto(link);
    await friend.until('the video plays', () =>
      friend.page.evaluate(() => {
        const video = document.querySelector('video');
        return !!video && video.videoWidth > 0 && video.currentTime > 0.2;
      }),
    );
    await friend.screenshot('film at a friend’s');
    if (videos.size !== 1) throw new Error(`One recording became ${videos.size} videos`);
  },
  // The recorder of the browser complains when the film's picture changes its size.
  { expectedErrors: [/using "avc1" for mp4/] },
);

journey(
  'what the phone records is made smaller, and arrives with its picture',
  async (phone) => {
    const link = await shareFilm(phone);
    const sizeOf = async (file: string) =>
      (await (await fetch(`${link}/${file}`)).arrayBuffer()).byteLength;
    const sizes = [await sizeOf('film.mp4'), await sizeOf('film.jpg')];
    if (sizes.join() !== '1048576,1000') throw new Error(`Video and picture: ${sizes.join()}`);
  },
  { android: 'only' },
);
