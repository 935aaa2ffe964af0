import { StyleSheet, View } from 'react-native';

import { ConsentSheet } from '@/account/consent/ConsentSheet';
import { openSignIn } from '@/account/signIn/openSignIn';
import { failureOf, isPassing } from '@/core/client/failure';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button, type ButtonProps } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import type { SharedItem } from '@/platform/app/launchLinks.types';

import { NUVI_FLOW_ACTIVITY } from '../nuvi/activity';
import { NuviStatusCard } from '../nuvi/NuviStatusCard';
import { nuviTexts } from '../nuvi/nuviTexts';
import { importFailureOf } from '../plannerFailure';
import { PlannerNotice } from '../PlannerNotice';
import { getImportActionLabel } from './processShareIntent';
import { SharedPreview } from './SharedPreview';
import { sharedTexts } from './sharedTexts';
import { useSharedImport } from './useSharedImport';
import type { useSheetScreen } from './useSheetScreen';

type Props = { item: SharedItem; sheet: ReturnType<typeof useSheetScreen> };

export function SharedImportSheet({ item, sheet }: Props) {
  const t = useTexts(sharedTexts, nuviTexts, commonTexts);
  const shared = useSharedImport(item, sheet.isShown);
  const { content, link, files, working, failure, needsSignIn } = shared;
  const { isSupported, validationError, metadata } = content;
  const platform = link && metadata?.platform;

  const cancel: ButtonProps = { title: t('common.cancel'), onPress: sheet.close };
  const frame = { visible: sheet.visible, onClose: sheet.close };
  if (needsSignIn)
    return (
      <BottomSheet {...frame} label={t('share.login_required_title')}>
        <EmptyState
          icon="user"
          title={t('share.login_required_title')}
          text={t('share.login_required_description')}
          action={{
            title: t('common.sign_in'),
            onPress: () => openSignIn({ reason: 'import_trip' }),
          }}
          secondAction={cancel}
        />
      </BottomSheet>
    );
  if (!isSupported)
    return (
      <BottomSheet {...frame} label={t('share.unsupported_title')}>
        <EmptyState
          icon="warning"
          title={t('share.unsupported_title')}
          text={validationError}
          action={{ title: t('common.close'), onPress: sheet.close }}
        />
      </BottomSheet>
    );

  const mayPass = !!failure && isPassing(failureOf(failure));
  const wayOn: ButtonProps =
    link && !mayPass && !shared.lacksConsent
      ? { icon: 'list', title: t('common.my_trips'), onPress: () => router.replace('/my-trips') }
      : {
          title: mayPass ? t('common.retry') : getImportActionLabel(content),
          disabled: !shared.canStart,
          onPress: shared.start,
        };
  return (
    <>
      <BottomSheet
        {...frame}
        title={platform ? t('share.import_from_platform', { platform }) : t('share.title')}
        footer={
          <View style={styles.actions}>
            <Button kind="secondary" {...cancel} />
            <View style={styles.wayOn}>
              <Button wide {...wayOn} />
            </View>
          </View>
        }
      >
        <View style={styles.content}>
          {files ? (
            <SharedPreview content={content} link={link} files={files} />
          ) : (
            <LoadingOverlay position="inline" message={t('share.processing')} />
          )}
          {!!validationError && <Banner kind="warning" text={validationError} />}
          {working && (
            <NuviStatusCard
              activity={NUVI_FLOW_ACTIVITY.plan}
              line={t('nuvi_plan.line_planning')}
              sub={t('nuvi_plan.sub_planning')}
            />
          )}
          {!!failure && <PlannerNotice failure={importFailureOf(failure)} onRetry={shared.start} />}
        </View>
      </BottomSheet>
      <ConsentSheet consent={shared.consent} />
    </>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.l, paddingVertical: space.s },
  actions: { flexDirection: 'row', gap: space.m },
  wayOn: { flex: 1 },
});
