import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { ENV } from '@/core/client/env';
import { commandHistory } from '@/talk/history/commandHistory';

const FOLDER = join(__dirname, '../app/dev');
/** It only leads to a page that everybody has. */
const HARMLESS = 'live-translate-turns.tsx';
const pages = readdirSync(FOLDER).filter((file) => file !== HARMLESS);

test.each(pages)('travellers find nothing at dev/%s', async (file) => {
  jest.replaceProperty(ENV as { IS_DEVELOPMENT: boolean }, 'IS_DEVELOPMENT', false);
  const page = `dev/${file.replace('.tsx', '')}`;
  const { default: Page } = require(join(FOLDER, file)) as { default: () => React.ReactNode };
  renderRouter(
    { index: () => null, [page]: Page },
    { initialUrl: `/${page}?seed=3&dir=a&link=mobile://goto?path=/` },
  );
  expect(await screen.findByText('This screen doesn’t exist.')).toBeVisible();
  expect(commandHistory.store.state.entries).toEqual([]);
});
