import { openLink, openMail } from './links';

const mockOpened: string[] = [];
jest.mock('@/platform/sharing/openAddress', () => ({
  openAddress: async (address: string) => void mockOpened.push(address),
}));

beforeEach(() => mockOpened.splice(0));

test('opens addresses of web pages and nothing else', async () => {
  const cases = {
    'https://museum.example/tickets?day=3': true,
    ' http://museum.example/ ': true,
    'javascript:alert(1)': false,
    'JavaScript:alert(1)': false,
    'file:///data/user/0/tokens': false,
    'intent://scan/#Intent;end': false,
    'not an address': false,
    '': false,
  };
  for (const [address, opens] of Object.entries(cases))
    expect([address, await openLink(address)]).toEqual([address, opens]);
  expect(mockOpened).toEqual(['https://museum.example/tickets?day=3', 'http://museum.example/']);
});

test('what a traveller wrote cannot add receivers or headers to a mail', async () => {
  await openMail('help@velmora.example', 'Refund & more?', 'One\ntwo&bcc=a@b.example');
  const mail = new URL(mockOpened[0]);
  expect(mail.pathname).toBe('help@velmora.example');
  expect([...mail.searchParams.keys()]).toEqual(['subject', 'body']);
  expect(mail.searchParams.get('body')).toBe('One\ntwo&bcc=a@b.example');
});
