/*
 * Draws the head of a route: its title, the buttons for changing the order, a hint and an error.
 * It keeps no state: the caller holds the mode and the progress of saving, and hears of presses
 * through two callbacks. Outside the mode the title and the pencil both start it; within it one
 * button saves and the other cancels.
 */
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { routeTexts } from './routeTexts';

export interface RouteHeaderProps {
  title?: string;
  /** The order can be changed: the caller keeps the mode and saves. */
  isEditable?: boolean;
  /**
   * The buttons need isEditable as well, but the hint about dragging appears with this alone.
   */
  isEditing?: boolean;
  /**
   * Called both to start and to cancel, so the caller has to go by its own state to know which is
   * meant.
   */
  onEditToggle?: () => void;
  /**
   * Saving does not end the mode here: the buttons stay until the caller sets isEditing to false.
   */
  onSaveReorder?: () => void;
  /**
   * Keeps the save button busy and the cancel button disabled, so that the mode is not cancelled
   * from here halfway through a save.
   */
  loading?: boolean;
  /**
   * Shown in either mode; null and an empty text show no box.
   */
  error?: string | null;
}

/**
 * Stands in for a callback that was left out, so that the buttons need no check.
 */
const nothing = () => undefined;

export function RouteHeader({
  title,
  isEditable = false,
  isEditing = false,
  onEditToggle = nothing,
  onSaveReorder = nothing,
  loading = false,
  error,
}: RouteHeaderProps) {
  const t = useTexts(routeTexts, commonTexts);
  const { colors } = useColors();
  // The title can be pressed only in this state. While editing, the same callback would cancel,
  // and a stray touch on the title would end the mode.
  const canStart = isEditable && !isEditing;
  return (
    <View style={styles.header}>
      <View style={styles.row}>
        <Text
          heading
          size="title"
          weight="bold"
          onPress={canStart ? onEditToggle : undefined}
          style={styles.title}
        >
          {title || t('map.route')}
        </Text>
        {canStart && (
          <IconButton icon="edit" size={18} label={t('common.edit')} onPress={onEditToggle} />
        )}
        {isEditable && isEditing && (
          <>
            <IconButton
              icon="check"
              kind="primary"
              label={t('common.save')}
              busy={loading}
              onPress={onSaveReorder}
            />
            <IconButton
              icon="close"
              kind="tinted"
              label={t('common.cancel')}
              disabled={loading}
              onPress={onEditToggle}
            />
          </>
        )}
      </View>
      {isEditing && (
        <Text size="caption" color="textSecondary" style={styles.hint}>
          {t('map.drag_to_reorder')}
        </Text>
      )}
      {!!error && (
        <Text
          size="small"
          color="errorText"
          style={[styles.error, { backgroundColor: colors.errorBackground }]}
        >
          {error}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: space.m, paddingVertical: space.s, gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  hint: { fontStyle: 'italic' },
  error: { padding: space.s, borderRadius: 8, overflow: 'hidden' },
});
