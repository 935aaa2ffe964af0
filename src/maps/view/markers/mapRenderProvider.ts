import { createContext, useContext } from 'react';

/** The engine that draws the map round a marker. Some show a marker as a still picture. */
const MapRenderContext = createContext<'maplibre' | 'google' | null>(null);

export const MapRenderProvider = MapRenderContext.Provider;
export const useMapRenderProvider = () => useContext(MapRenderContext);
