import { BottomSheet } from '@/core/ui/BottomSheet';

import type { SignInRequest } from './openSignIn';
import { SignInPanel } from './SignInPanel';

type Props = { visible: boolean; onClose: () => void; request: SignInRequest };

export const SignInSheet = ({ visible, onClose, request }: Props) => (
  <BottomSheet visible={visible} onClose={onClose} testID="signin-sheet">
    <SignInPanel
      {...request}
      onSuccess={() => {
        request.onSuccess?.();
        onClose();
      }}
    />
  </BottomSheet>
);
