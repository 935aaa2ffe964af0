/*
 * Covers the answer about downloads at two levels. A table checks the look, buttons and link that
 * `downloadBubble` derives from a verdict and a view; then the bubble itself is rendered, updated
 * and pressed.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import type { VoiceDownloadVerdict, VoiceDownloadView } from '../commands/command.types';
import { downloadBubble } from './downloadBubble';
import { VoiceDownloadBubble } from './VoiceDownloadBubble';

/**
 * Bytes in one of the bubble's MB: 420 of these are expected to read "420 MB".
 */
const MIB = 1_048_576;
const rome = {
  kind: 'trip',
  tripId: '7',
  tripType: 'user_trip',
  userId: '1',
  name: 'Rome',
} as const;
const nuvi = { kind: 'assistant', model: 'nuvi' } as const;
/**
 * A started download of a trip, unless overridden. An explicit `undefined` also overrides, which
 * is how the `nothing` case loses its target.
 */
const row = (reply: Partial<VoiceDownloadVerdict>) => ({
  historyId: 'a',
  createdAt: 1,
  reply: { command: 'ShowDownloads', verdict: 'started', target: rome, ...reply } as const,
});

// Columns are the changed reply, the view, and the expected look, buttons and link. The same error
// kind weighs differently by state: a paused download stays plain, a stopped one turns into an
// error, and both offer `try_again` instead of `resume`. For `no_space`, an offered model replaces
// the retry.
test.each<
  [
    Partial<VoiceDownloadVerdict>,
    VoiceDownloadView | undefined,
    string,
    string[],
    string | undefined,
  ]
>([
  [{}, undefined, 'plain', [], 'downloads_link'],
  [{}, { state: 'done' }, 'done', [], undefined],
  [{}, { state: 'paused', errorKind: 'timeout' }, 'plain', ['try_again', 'downloads'], undefined],
  [{}, { state: 'stopped' }, 'plain', ['resume', 'downloads'], undefined],
  [{}, { state: 'stopped', errorKind: 'network' }, 'error', ['try_again', 'downloads'], undefined],
  [{}, { state: 'failed' }, 'error', ['try_again', 'downloads'], undefined],
  [{ verdict: 'already_saved' }, { state: 'idle' }, 'plain', [], undefined],
  [{ verdict: 'no_space' }, { state: 'idle' }, 'error', ['try_again', 'downloads'], undefined],
  [
    { verdict: 'no_space', offerModel: 'dessa' },
    undefined,
    'error',
    ['get_dessa', 'downloads'],
    undefined,
  ],
  [
    { verdict: 'ask_wifi', target: nuvi },
    undefined,
    'plain',
    ['on_wifi', 'download_now'],
    undefined,
  ],
  [{ verdict: 'nothing', target: undefined }, undefined, 'plain', [], 'open_downloads'],
])('%j with %j is %s and offers %j', (reply, view, look, buttons, link) => {
  const bubble = downloadBubble(row(reply), view);
  expect([bubble.look, bubble.buttons, bubble.link]).toEqual([look, buttons, link]);
});

test('a download is seen on its way, and its buttons say what was pressed', async () => {
  const act = jest.fn();
  // The reply remembers 10% while the view says 42%, so the sentence below shows that the view
  // wins.
  const resumed = row({ verdict: 'resumed', target: nuvi, progress: 10 });
  // With a total in bytes, amounts are shown in place of the name of a stage.
  const running = { state: 'running', progress: 42, bytesDone: 420 * MIB, bytesTotal: 1000 * MIB };
  const { rerender } = render(
    <VoiceDownloadBubble row={resumed} view={running as VoiceDownloadView} onAction={act} />,
  );
  expect(await screen.findByText(/Picking Nuvi up again at 42%/)).toBeVisible();
  expect(screen.getByLabelText('Nuvi, 42%')).toBeVisible();
  expect(screen.getByText('420 MB of 1000 MB')).toBeVisible();
  fireEvent.press(screen.getByRole('link', { name: 'Downloads' }), {});
  // Only the view changes. Paused without an error kind, the download offers `resume`.
  rerender(<VoiceDownloadBubble row={resumed} view={{ state: 'paused' }} onAction={act} />);
  fireEvent.press(await screen.findByRole('button', { name: 'Resume' }), {});
  // The link and the button both report through the one callback, in the order pressed.
  expect(act.mock.calls).toEqual([['downloads'], ['resume']]);
});
