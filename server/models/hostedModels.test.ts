/*
 * Checks that the app's stored development manifest equals the one built from the hosted models,
 * hashes included.
 */
import development from '../../src/models/manifest/development.json';
import travellers from '../../src/models/manifest/travellers.json';
import { hostedModels } from './hostedModels';

/**
 * Drops sizes and hashes, which differ between small and large models.
 */
const names = (value: unknown): unknown =>
  JSON.parse(JSON.stringify(value, (key, one) => (/^(bytes|sha256)$/.test(key) ? undefined : one)));

// When it fails: node_modules/.bin/tsx server/models/writeManifest.ts
test('the app knows the models that are served here, and they have the names of the large ones', () => {
  expect(development).toEqual(hostedModels().manifest);
  expect(names(development)).toEqual(names(travellers));
});
