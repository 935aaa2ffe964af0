import { DeleteAccountScreen } from '@/account/deletion/DeleteAccountScreen';
import { FIRST_TAB } from '@/start/firstTab';

export default function DeleteAccount() {
  return <DeleteAccountScreen home={FIRST_TAB} />;
}
