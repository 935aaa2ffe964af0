import { render } from '@testing-library/react-native';

import * as reader from '@/platform/reader/announce';

import { BookedTicket } from './BookedTicket';

test('whoever listens hears that the payment has ended well', () => {
  const announce = jest.spyOn(reader, 'announce').mockImplementation();
  render(<BookedTicket title="LIS → LHR" reference="QX7B2K" total="EUR 103.30" />);
  expect(announce.mock.calls).toEqual([['You’re booked! LIS → LHR']]);
});
