/*
 * Shows the point of a place form, or the paste field in its stead, above the buttons that choose
 * a point and a line about the GPS search. It keeps no state: the parent passes in the point, the
 * pasted text with its result and the GPS status, and presses and typing go back through
 * callbacks. The parts get the same props and each takes what it needs. What is said about a paste
 * or a search is looked up by its status, so a new status needs its own entry there.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { useColors } from '@/core/ui/useColors';
import { formatCoordinates } from '@/maps/legs/nearness';

import type { LocationRowProps, PastedLocationResult } from './place.types';
import { placeTexts } from './placeTexts';

/**
 * Lets helpers outside a component be handed the `t` that a component got from its hook.
 */
type T = typeof placeTexts.t;

/**
 * Null and empty parts drop out together with their separator, so a missing `nearText` leaves no
 * dangling dot.
 */
const joined = (...parts: (string | null)[]) => parts.filter(Boolean).join(' · ');
/**
 * Five decimals are about a metre of latitude, so travellers can check what was read from their
 * paste.
 */
const readAs = (point: Parameters<typeof formatCoordinates>[0], t: T) =>
  t('place_sheet.read_as', { coords: formatCoordinates(point, 5) });

/** The point of a place form: where it is, and the ways to choose it. */
export function LocationRow(props: LocationRowProps) {
  // While the paste field is open it takes the place of the card, so the chosen point is out of
  // sight. The buttons and the GPS line stay in both cases.
  return (
    <View style={styles.row} testID="pin-sheet-location-row">
      {props.pasteOpen ? <PasteField {...props} /> : <PointCard {...props} />}
      <Choices {...props} />
      <FixLine {...props} />
    </View>
  );
}

function PointCard({ point, nearText }: LocationRowProps) {
  const t = useTexts(placeTexts);
  const { colors } = useColors();
  // The missing point must be handled first, as the lines after it read `point.origin`.
  const described = () => {
    if (!point) return t('place_sheet.choose_point');
    if (point.origin === 'gps') return t('place_sheet.your_location');
    if (point.origin === 'current') return joined(t('place_sheet.where_now'), nearText);
    if (point.origin === 'paste') return joined(readAs(point, t), nearText);
    // This catches whatever origin is not named above. A new origin would be described as a long
    // press until it gets its own line.
    return joined(t('place_sheet.where_long_pressed'), nearText);
  };
  // The badge needs a GPS point whose accuracy is known. The accuracy is compared with null and
  // not tested for truth, so 0 would still show.
  return (
    <View
      style={[styles.card, { borderColor: colors.border, backgroundColor: colors.cardBackground }]}
    >
      {point && (
        <View style={styles.line}>
          <Text weight="medium">{formatCoordinates(point)}</Text>
          {point.origin === 'gps' && point.accuracy_m !== null && (
            <Badge text={t('place_sheet.gps_badge', { m: Math.round(point.accuracy_m) })} />
          )}
        </View>
      )}
      <Text size="small" color="textSecondary">
        {described()}
      </Text>
    </View>
  );
}

function PasteField(props: LocationRowProps) {
  const t = useTexts(placeTexts);
  // Optional: without this handler the field has no clipboard button, and pasting is left to the
  // keyboard.
  const { onPasteFromClipboard } = props;
  return (
    <>
      <TextField
        label={t('place_sheet.paste_label')}
        placeholder={t('place_sheet.paste_placeholder')}
        value={props.pasteText}
        onChangeText={props.onChangePasteText}
        multiline
        style={styles.input}
        autoCorrect={false}
        autoCapitalize="none"
        autoFocus={props.autoFocusPaste}
        testID="pin-sheet-paste-input"
        trailing={
          onPasteFromClipboard && (
            <IconButton
              icon="clipboard"
              label={t('place_sheet.paste_from_clipboard')}
              onPress={onPasteFromClipboard}
            />
          )
        }
      />
      <PasteResult result={props.pasteResult} nearText={props.nearText} />
      <Text size="small" color="textSecondary">
        {t('place_sheet.paste_help')}
      </Text>
    </>
  );
}

/**
 * Maps the reason of a failed paste to its text. `as const` keeps the keys as literal types
 * instead of plain strings.
 */
const REASONS = {
  short_link_offline: 'place_sheet.short_link_offline',
  short_link_failed: 'place_sheet.short_link_failed',
  needs_reference: 'place_sheet.paste_needs_reference',
  out_of_range: 'place_sheet.paste_out_of_range',
  unrecognized: 'place_sheet.paste_unrecognized',
} as const;

function PasteResult({
  result,
  nearText,
}: {
  result: PastedLocationResult;
  nearText: string | null;
}) {
  const t = useTexts(placeTexts);
  const { colors } = useColors();
  // Returning here also narrows `result.kind` to the three kinds that have an entry in `words`.
  if (result.kind === 'empty') return null;
  const isError = result.kind === 'error';
  // These are functions so that just the chosen one runs. Picking by key does not narrow `result`,
  // hence the repeated checks of its kind. An error with the reason `out_of_range` runs `error()`
  // and gives the text of `place_sheet.paste_out_of_range`.
  const words = {
    ok: () => result.kind === 'ok' && joined(readAs(result, t), nearText),
    resolving: () => t('place_sheet.resolving_link'),
    error: () => result.kind === 'error' && t(REASONS[result.reason]),
  }[result.kind];
  // The line is a polite live region, so a screen reader tells of a new result without cutting off
  // what it is saying.
  return (
    <View style={styles.line} aria-live="polite" testID="pin-sheet-paste-result">
      {result.kind === 'resolving' ? (
        <ActivityIndicator size="small" color={colors.primary} />
      ) : (
        <Icon
          name={isError ? 'error' : 'check-circle'}
          size={18}
          color={isError ? 'error' : 'success'}
        />
      )}
      <Text size="small" color={isError ? 'errorText' : 'text'} style={styles.words}>
        {words()}
      </Text>
    </View>
  );
}

function Choices(props: LocationRowProps) {
  const t = useTexts(placeTexts);
  const { pasteOpen, showPickOnMap } = props;
  const look = { kind: 'secondary', small: true } as const;
  // The buttons are built first and placed in an array below. Their keys let React keep each one
  // as the order changes.
  const here = (
    <Button
      key="here"
      {...look}
      icon="navigate"
      title={t('place_sheet.im_here')}
      busy={props.gpsStatus === 'locating'}
      onPress={props.onImHere}
    />
  );
  // False when the map is not offered, and React renders nothing for it.
  const map = showPickOnMap && (
    <Button
      key="map"
      {...look}
      icon="map"
      title={t('place_sheet.pick_on_map')}
      onPress={props.onPickOnMap}
    />
  );
  // The same button opens and closes the field. It is left out when the field is open and may not
  // be closed.
  const paste = (!pasteOpen || props.canClosePaste) && (
    <Button
      key="paste"
      {...look}
      icon={pasteOpen ? 'close' : 'clipboard'}
      title={t(pasteOpen ? 'place_sheet.paste_cancel' : 'place_sheet.paste')}
      onPress={props.onTogglePaste}
    />
  );
  // With the field closed the order is here, paste, map; with it open it is map, here, close.
  return <View style={styles.buttons}>{pasteOpen ? [map, here, paste] : [here, paste, map]}</View>;
}

/** How the search for the phone goes, as long as there is something to say. */
function FixLine({ gpsStatus, gpsFix, point, onUseBestFix }: LocationRowProps) {
  const t = useTexts(placeTexts);
  // The loose comparison catches a missing fix as well as a fix without accuracy. An accuracy of
  // 39.6 becomes 40.
  const m = gpsFix?.accuracy == null ? '?' : Math.round(gpsFix.accuracy);
  // Exact equality works as long as the parent copies the coordinates of the fix unrounded.
  // Without a fix the latitude is compared with undefined, which fails before `gpsFix.longitude`
  // is read.
  const isChosen =
    point?.origin === 'gps' &&
    point.latitude === gpsFix?.latitude &&
    point.longitude === gpsFix.longitude;
  // An unknown accuracy has its own text while locating. After a timeout the "?" itself is put
  // into the text of the best fix.
  const words = {
    idle: null,
    ok: null,
    denied: t('place_sheet.gps_denied'),
    locating: m === '?' ? t('place_sheet.locating') : t('place_sheet.locating_accuracy', { m }),
    timeout: gpsFix ? t('place_sheet.gps_timeout_best', { m }) : t('place_sheet.gps_timeout_none'),
  }[gpsStatus];
  // Once the best fix of a timed-out search is the chosen point, the offer has served. A refusal
  // or a running search is still told when a point is chosen.
  if (!words || (gpsStatus === 'timeout' && isChosen)) return null;
  // A timeout without a fix shows words alone, as there is nothing to use.
  return (
    <View style={styles.line} aria-live="polite" testID="pin-sheet-gps-status">
      <Text size="small" color="textSecondary" style={styles.words}>
        {words}
      </Text>
      {gpsStatus === 'timeout' && gpsFix && (
        <Button kind="quiet" small title={t('place_sheet.gps_use_best')} onPress={onUseBestFix} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.m },
  card: { padding: space.m, gap: space.xs, borderWidth: 1, borderRadius: radius.l },
  line: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: space.s },
  words: { flex: 1 },
  input: { minHeight: 72 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
