interface MockPlace {
  keychainService?: string;
}
const mockPhone = { isDamaged: false, kept: new Map<string, string>() };

// The library leaves a damaged key where it is, and needs it for whatever it reads or writes.
jest.mock('expo-secure-store', () => {
  const { kept } = mockPhone;
  const at = (name: string, { keychainService = 'key_v1' }: MockPlace = {}) =>
    `${keychainService}-${name}`;
  function unlock({ keychainService }: MockPlace = {}) {
    if (mockPhone.isDamaged && !keychainService) throw new Error('Failed to obtain key');
  }
  return {
    async getItemAsync(name: string, place?: MockPlace) {
      if (!kept.has(at(name, place))) return null;
      unlock(place);
      return kept.get(at(name, place));
    },
    async setItemAsync(name: string, value: string, place?: MockPlace) {
      unlock(place);
      kept.set(at(name, place), value);
    },
    deleteItemAsync: async (name: string, place?: MockPlace) => void kept.delete(at(name, place)),
  };
});
jest.mock('expo-file-system/legacy', () => ({ getFreeDiskStorageAsync: async () => 1e9 }));
const { secrets } = jest.requireActual<typeof import('./secrets')>('./secrets.ts');

test('a traveller can sign in, and out, on a phone whose key is damaged', async () => {
  await secrets.set('token', 'old');
  mockPhone.isDamaged = true;
  await secrets.set('token', 'new');
  expect(await secrets.get('token')).toBe('new');
  await secrets.remove('token');
  expect(await secrets.get('token')).toBeNull();
});
