import { fireEvent, render, screen } from '@testing-library/react-native';

import { DialogHost } from '@/core/ui/dialog';
import { clipboard } from '@/platform/sharing/clipboard';
import * as opener from '@/platform/sharing/openAddress';
import type { AgencyExtra } from '@/records/trip';

import type { DayPage } from '../day.types';
import { AgencyExtras } from './AgencyExtras';

const buttons = () => screen.queryAllByRole('button').map((one) => one.props.accessibilityLabel);

const open = jest.spyOn(opener, 'openAddress').mockResolvedValue();
const extra = { id: 1, title: 'Boat & wine', price_cents: 123456 };
const show = (more: Partial<AgencyExtra>, whatsapp: string | null = '+351 900-1') => {
  const agency_departure = { extras: { 1: [{ ...extra, ...more }] }, guide: { whatsapp } };
  const page = {
    day: { id: 7, day_number: 1 },
    trip: { id: 3, agency_departure },
  } as unknown as DayPage;
  render(
    <>
      <AgencyExtras page={page} />
      <DialogHost />
    </>,
  );
};

test.each<[Partial<AgencyExtra>, string | null, string[]]>([
  [{ booking: 'guide' }, '1', ['Ask your guide']],
  [{ booking: 'guide', contact: '5' }, null, []],
  [{ booking: 'whatsapp' }, '1', ['Ask your guide']],
  [{ booking: 'whatsapp', contact: '5' }, '1', ['Book on WhatsApp', 'Ask your guide']],
  [{ booking: 'link', contact: 'https://agency.example' }, null, ['Book']],
  [{ booking: 'link', contact: 'javascript:alert(1)' }, null, []],
])('%j with the guide at %s is booked by %j', (more, whatsapp, ways) => {
  show(more, whatsapp);
  expect(buttons()).toEqual(ways.map((way) => `${way}: Boat & wine`));
});

test('a chat opens with the words ready, a WeChat id is copied', async () => {
  show({ booking: 'wechat', contact: 'agency-1' });
  screen.getByText('US$1,235 per person');
  fireEvent.press(screen.getByText('Ask your guide'));
  const words = 'Hi! I’d like to book: Boat & wine (day 1).';
  expect(open).toHaveBeenCalledWith(`https://wa.me/3519001?text=${encodeURIComponent(words)}`);
  const write = jest.spyOn(clipboard, 'write').mockResolvedValue(true);
  fireEvent.press(screen.getByText('Book on WeChat'));
  await screen.findByText('WeChat ID agency-1 copied. Paste it in WeChat to add them.');
  expect(write).toHaveBeenCalledWith('agency-1');
});
