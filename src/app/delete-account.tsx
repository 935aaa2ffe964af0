import { DeleteAccountScreen } from '@/profile/deletion/DeleteAccountScreen';
import { FIRST_TAB } from '@/start/firstTab';

export default function DeleteAccount() {
  return <DeleteAccountScreen home={FIRST_TAB} />;
}
