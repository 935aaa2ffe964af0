/*
 * Renders the marker with the phone's font scale mocked as 1.8 and checks that its name is still
 * held to one line.
 */
import { render, screen } from '@testing-library/react-native';
import { PixelRatio } from 'react-native';

import { TonightStayMarker } from './TonightStayMarker';

test('the name keeps to its pill also with large letters', () => {
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(1.8);
  render(<TonightStayMarker name="Hotel of the Seven Hills" />);
  expect(screen.getByText(/Seven Hills/)).toHaveProp('numberOfLines', 1);
});
