import { useMap } from '@vis.gl/react-maplibre';
import type { Map as MapLibreMap } from 'maplibre-gl';
import { useEffect, useRef } from 'react';

import { DrawnFlight } from './DrawnFlight';
import type { FlightProps } from './flight.types';
import { createFlightLayer } from './flightLayer.web';

export function MapFlight(props: FlightProps) {
  const map = useMap().current?.getMap();
  // A sketch has no map round it.
  return map ? <FlightAbove map={map} {...props} /> : <DrawnFlight {...props} />;
}

interface Props extends FlightProps {
  map: MapLibreMap;
}

function FlightAbove({ map, path, stretches, follow, level, children }: Props) {
  const traveller = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const layer = createFlightLayer(map, traveller.current!, { path, stretches });
    const end = follow(layer.fly);
    return () => {
      end();
      layer.remove();
    };
  }, [map, path, stretches, follow]);
  return (
    <div ref={traveller} style={{ ...styles.traveller, zIndex: level }}>
      {children}
    </div>
  );
}

const styles = {
  traveller: {
    position: 'absolute',
    top: 0,
    left: 0,
    pointerEvents: 'none',
    willChange: 'transform',
  },
} as const;
