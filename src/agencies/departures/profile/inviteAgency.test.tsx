import { fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';

import { InviteAgencyRow } from './InviteAgencyRow';

test.each([
  ['their own link', [200, { url: 'https://velmora.example/a/ab12' }], 'velmora.example/a/ab12'],
  ['no link yet', [200, { url: null }], /\/agency\/register$/],
  ['no answer', 'lost', /\/agency\/register$/],
] as const)('with %s, a traveller has something to send to an agency', async (_, answer, shown) => {
  scriptBackend({ 'GET /api/mobile/agency_invite': answer });
  render(<InviteAgencyRow />);
  fireEvent.press(screen.getByRole('button'));
  await screen.findByText(shown);
});
