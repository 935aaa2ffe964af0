/*
 * Shows the sign-in panel in a bottom sheet, filled from the request.
 */
import { isForGuests } from '@/core/session/signInReasons';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';

import type { SignInRequest } from './openSignIn';
import { SignInPanel } from './SignInPanel';
import { signInTexts } from './signInTexts';

type Props = { visible: boolean; onClose: () => void; request: SignInRequest };

export function SignInSheet({ visible, onClose, request }: Props) {
  const t = useTexts(signInTexts);
  // The order of the props counts: a request may override `allowGuest`, but `onSuccess` comes
  // after the spread, or the request's own would replace it and nothing would close the sheet.
  return (
    <BottomSheet
      visible={visible}
      label={t('profile.sign_in_prompt')}
      onClose={onClose}
      testID="signin-sheet"
    >
      <SignInPanel
        allowGuest={isForGuests(request.reason)}
        {...request}
        onSuccess={() => {
          request.onSuccess?.();
          onClose();
        }}
      />
    </BottomSheet>
  );
}
