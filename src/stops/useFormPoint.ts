import { useState } from 'react';

import { useNetworkState } from '@/core/ui/useNetworkState';
import { useHighAccuracyFix } from '@/maps/places/location/useHighAccuracyFix';
import { usePastedLocation } from '@/maps/places/location/usePastedLocation';
import type { ChosenPoint, LocationRowProps, PositionFix } from '@/maps/places/place.types';
import { clipboard } from '@/platform/sharing/clipboard';
import type { Position } from '@/trips/facts/position';

const round = (metres: number | null) => (metres === null ? null : Math.round(metres));

interface Options {
  /** Where the form begins. */
  start: ChosenPoint | null;
  /** Where a short plus code is looked for. */
  near: Position | null;
  onPastedName: (name: string) => void;
}

/** The point of a form: pressed on the map, pasted, or where the phone is. */
export function useFormPoint({ start, near, onPastedName }: Options) {
  const { online } = useNetworkState();
  const [base, setBase] = useState(start);
  const [pasteOpen, setPasteOpen] = useState(!start);
  const [autoFocusPaste, setAutoFocus] = useState(false);
  const paste = usePastedLocation({ near, isOnline: online });
  const gps = useHighAccuracyFix();
  const { result } = paste;

  function take({ accuracy, latitude, longitude }: PositionFix): void {
    setBase({ latitude, longitude, accuracy_m: round(accuracy), source: 'gps', origin: 'gps' });
    setPasteOpen(false);
    paste.setText('');
  }
  const [taken, setTaken] = useState<PositionFix | null>(null);
  if (gps.status === 'ok' && gps.fix && gps.fix !== taken) {
    setTaken(gps.fix);
    take(gps.fix);
  }

  const pastedName = result.kind === 'ok' ? result.name : null;
  const [named, setNamed] = useState<string | null>(null);
  if (pastedName !== named) {
    setNamed(pastedName);
    if (pastedName) onPastedName(pastedName);
  }

  const isPasting = pasteOpen && !!paste.text.trim();
  const pasted: ChosenPoint | null =
    result.kind === 'ok'
      ? {
          latitude: result.latitude,
          longitude: result.longitude,
          accuracy_m: null,
          source: 'paste',
          origin: 'paste',
        }
      : null;

  function changePaste(text: string): void {
    gps.cancel();
    paste.setText(text);
  }

  const row = {
    gpsStatus: gps.status,
    gpsFix: gps.fix,
    onImHere: gps.start,
    onUseBestFix: () => gps.fix && take(gps.fix),
    pasteOpen,
    canClosePaste: !!base,
    onTogglePaste() {
      if (pasteOpen) paste.setText('');
      else gps.cancel();
      setAutoFocus(!pasteOpen);
      setPasteOpen(!pasteOpen);
    },
    pasteText: paste.text,
    onChangePasteText: changePaste,
    onPasteFromClipboard: () =>
      void clipboard.read().then(
        (text) => text && changePaste(text),
        () => undefined,
      ),
    pasteResult: result,
    autoFocusPaste,
  } satisfies Partial<LocationRowProps>;
  return { point: isPasting ? pasted : base, row };
}
