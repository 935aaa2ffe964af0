// Parts of the map that are kept on the phone. They arrive while there is a network.
import { randomUUID } from 'node:crypto';

const TILES = 10;

/**
 * With 5 of the 10 tiles a pack is 'active' at 50 percent, with 50000 bytes of resources.
 */
const statusOf = ({ id, tiles }) => ({
  id,
  state: tiles === TILES ? 'complete' : 'active',
  percentage: (100 * tiles) / TILES,
  completedResourceCount: tiles,
  completedResourceSize: tiles * 10_000,
  completedTileSize: tiles * 9000,
  requiredResourceCount: TILES,
});

export default function maps({ network, phone, storage, timers }) {
  const packs = storage.kept.maps;
  // Calls itself every 50 ms until the pack is complete or deleted. Without internet it goes on
  // asking but adds nothing, so loading resumes when the network is back.
  function load(id) {
    const pack = packs[id];
    if (!pack || pack.tiles === TILES) return;
    if (network.isOnline()) {
      // Two rounds online take a pack from 0 to 5 to 10. The steps must land exactly on TILES,
      // because the end is tested by equality.
      pack.tiles += TILES / 2;
      phone.tellListeners('MLRNOfflineModule.onProgress', statusOf(pack));
    }
    timers.setTimeout(load, 50, id);
  }
  return {
    turbo: {
      MLRNOfflineModule: {
        getPacks: async () => Object.values(packs),
        async createPack({ bounds, metadata }) {
          const id = randomUUID();
          packs[id] = { id, bounds, metadata, tiles: 0 };
          timers.setTimeout(load, 50, id);
          return packs[id];
        },
        // A load still due finds no pack and stops by itself.
        deletePack: async (id) => void delete packs[id],
        getPackStatus: async (id) => (packs[id] ? statusOf(packs[id]) : null),
        setPackObserver: async (id) => id in packs,
      },
    },
  };
}
