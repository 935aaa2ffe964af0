/*
 * Shows one document over the whole window and lets it be handed to another app. useLocalDocument
 * supplies the local file, its text and a loading state, and the content type picks the viewer: a
 * zoomable image, selectable text, or a panel that offers to open the file elsewhere. A preview or
 * hand-over that fails sets one flag, which turns the body into an error notice while the bar with
 * its close button stays.
 */
import { useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { Overlay } from '@/core/ui/Overlay';
import { ZoomablePage } from '@/core/ui/photos/ZoomablePage';
import { readingWidth, space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { openFile } from '@/platform/sharing/openFile';
import { shareFile } from '@/platform/sharing/shareFile';
import type { TripDocument } from '@/records/tripDocument';

import { documentViewerMode } from './documentTypes';
import { useLocalDocument } from './useLocalDocument';
import { viewerTexts } from './viewerTexts';

export interface OpenDocumentProps {
  document: TripDocument;
  userId: number;
  tripId: number;
  onClose: () => void;
  /** From now on the document can also be read without a network. */
  onLocalCopyReady?: (id: TripDocument['id']) => void;
}

export function OpenDocument({
  document,
  userId,
  tripId,
  onClose,
  onLocalCopyReady,
}: OpenDocumentProps) {
  const t = useTexts(viewerTexts, commonTexts);
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  // The callback is wrapped so that a missing onLocalCopyReady is simply not called. The sheet
  // uses it to mark the document as kept in its folder.
  const { state, uri, text } = useLocalDocument({ userId, tripId }, document, (id) =>
    onLocalCopyReady?.(id),
  );
  const { online } = useNetworkState();
  // Nothing here sets it back to false. TripDocumentViewer keys this component by the document's
  // id and renders nothing without a document, so opening another one, or the same one again,
  // starts with a fresh flag.
  const [isBroken, setBroken] = useState(false);
  const { name, filename, content_type: type } = document;
  const title = name || t('trip_documents.view_title');
  const mode = documentViewerMode(type);
  // openFile and shareFile take the same arguments and both go through here. Without a uri nothing
  // happens; a rejection ends in the error notice instead of an unhandled promise.
  const hand = (over: typeof shareFile) =>
    uri && void over(uri, { title, filename, type }).catch(() => setBroken(true));

  // The order of the checks matters: once loading and failure are ruled out, the viewers below
  // count on the file being there, which is what uri! relies on.
  function content() {
    if (state === 'loading') return <ActivityIndicator size="large" color={colors.primary} />;
    if (state === 'failed' || isBroken) {
      // Being offline is named as the cause only when there is no file either. Offline with a uri
      // that would not display gives preview_failed, and so does a failed load while online.
      const isMissing = !uri && !online;
      return (
        <ErrorNotice text={t(`trip_documents.${isMissing ? 'not_here' : 'preview_failed'}`)} />
      );
    }
    if (mode === 'image')
      return (
        <ZoomablePage
          uri={uri!}
          alt={title}
          width={window.width}
          height={window.height}
          active
          onZoomChange={() => undefined}
          onError={() => setBroken(true)}
        />
      );
    if (mode === 'text')
      return (
        <ScrollView contentContainerStyle={styles.text}>
          <Text selectable>{text}</Text>
        </ScrollView>
      );
    // Both 'pdf' and 'external' end here, as neither has a viewer above: application/pdf gets the
    // icon and the button that opens it in another app.
    return (
      <View style={styles.notShown}>
        <Icon name="document" size={72} color="textMuted" strokeWidth={1.25} />
        <Text align="center" color="textSecondary">
          {t('trip_documents.preview_unavailable')}
        </Text>
        <Button
          icon="open"
          title={t('trip_documents.open_in_app')}
          onPress={() => hand(openFile)}
        />
      </View>
    );
  }

  return (
    <Overlay visible animationType="slide" label={title} onClose={onClose}>
      <GestureHandlerRootView
        style={[
          styles.page,
          { backgroundColor: colors.background, paddingTop: insets.top },
          { paddingBottom: insets.bottom },
        ]}
      >
        <View style={[styles.bar, { borderColor: colors.border }]}>
          <IconButton icon="close" label={t('common.close')} onPress={onClose} />
          <Text heading weight="bold" align="center" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <IconButton
            icon="share"
            label={t('trip_documents.open_in_app')}
            color={uri ? 'primary' : 'textSecondary'}
            disabled={!uri}
            onPress={() => hand(shareFile)}
          />
        </View>
        <View style={[styles.body, mode !== 'text' && styles.centred]}>{content()}</View>
      </GestureHandlerRootView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touch + space.m,
    paddingHorizontal: space.s,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1 },
  body: { flex: 1 },
  centred: { justifyContent: 'center' },
  text: {
    width: '100%',
    maxWidth: readingWidth,
    alignSelf: 'center',
    padding: space.xl,
  },
  notShown: { alignItems: 'center', gap: space.xl, padding: space.xl },
});
