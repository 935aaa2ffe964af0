import { flyOverview } from './filmStops';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

async function openFilm(phone: Phone): Promise<void> {
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await flyOverview(phone);
  await phone.see('Pause');
}

journey(
  'a film is recorded, its upload broken off and the app killed: friends see one video',
  async (phone) => {
    const videos = new Set<string>();
    phone.page.on('response', (answer) => {
      const session = /trip_videos\/(\d+)\/complete$/.exec(answer.url());
      if (session && answer.ok()) videos.add(session[1]);
    });
    // Twelve days: a film that comes to its end ends its recording too.
    await signInAs(phone, 'rosa');
    await openFilm(phone);
    await phone.screenshot('film to record');
    await phone.tell('misbehave', { match: '/videos/upload', hold: true });
    await phone.press('Record a video');
    await phone.see('Recording. Tap to stop.');
    // The recorder sees what is drawn in real time.
    await phone.page.waitForTimeout(1500);
    await phone.set.advance(8000);
    await phone.page.waitForTimeout(1500);
    await phone.screenshot('film being recorded');
    await phone.press('Recording. Tap to stop.');
    await phone.press('Stop recording');
    await phone.see(/^Uploading your video/);
    await phone.screenshot('film being uploaded');
    await phone.offline();
    await phone.see('Your video will be uploaded when you’re online');
    await phone.close();
    await phone.behave();

    await phone.open('/my-trips');
    await phone.online();
    await phone.until('the video has arrived', async () => videos.size > 0);
    await openFilm(phone);
    await phone.press('Share');
    await phone.see('Share video');
    await phone.page.waitForTimeout(500);
    await phone.screenshot('film to share');
    await phone.press('Create a public link');
    const link = await phone.page.getByText(/^http.*\/videos\/\w+$/).innerText();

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
