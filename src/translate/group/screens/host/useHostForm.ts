import { useEffect, useEffectEvent, useState } from 'react';

import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { whileCurrent } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { network } from '@/platform/network/network';

import { SSID_MAX_LENGTH } from '../../protocol/limits';
import {
  clearLastHostedGroup,
  type LastHostedGroup,
  loadHotspotCredentials,
  loadLastHostedGroup,
  loadNickname,
  saveHotspotCredentials,
  saveNickname,
} from '../../service/groupRecords';
import { groupTranslationService as group } from '../../service/groupTranslationService';
import { groupTexts } from '../groupTexts';
import { hostTexts } from './hostTexts';

export interface HostForm {
  language: string;
  groupName: string;
  nickname: string;
  ssid: string;
  password: string;
}

/** What the guide says of a new group, and the last one, which opens again with one press. */
export function useHostForm() {
  const [form, setForm] = useState<HostForm>(() => ({
    language: getCurrentLocale(),
    groupName: '',
    nickname: '',
    ssid: '',
    password: '',
  }));
  const [recent, setRecent] = useState<LastHostedGroup | null>(null);
  const [isStarting, setStarting] = useState(false);
  const change = (changed: Partial<HostForm>) => setForm((now) => ({ ...now, ...changed }));

  const load = useEffectEvent((isHere: () => boolean) => {
    void session.restored().then(() => isHere() && change({ language: getCurrentLocale() }));
    void loadNickname().then((nickname) => isHere() && nickname && change({ nickname }));
    void loadLastHostedGroup().then((last) => isHere() && setRecent(last));
    void loadHotspotCredentials().then((kept) => {
      if (!isHere()) return;
      if (kept) return change({ ssid: kept.ssid, password: kept.password ?? '' });
      const ssid = network.state().wifiName?.slice(0, SSID_MAX_LENGTH) ?? '';
      setForm((now) => (now.ssid ? now : { ...now, ssid }));
    });
  });
  useEffect(() => whileCurrent((isHere) => load(isHere)), []);

  async function host(asked: HostForm, reuse?: LastHostedGroup): Promise<void> {
    const ssid = asked.ssid.trim();
    const hotspot = ssid ? { ssid, password: asked.password || undefined } : undefined;
    setStarting(true);
    // The service takes the guide's name from there.
    await saveNickname(asked.nickname.trim() || null);
    await saveHotspotCredentials(hotspot ?? null);
    await group.hostGroup(asked.language, asked.groupName.trim() || undefined, hotspot, reuse);
    setStarting(false);
    if (group.getState().error === 'server_start_failed')
      dialog.notice(
        groupTexts.t('group_translate.title'),
        hostTexts.t('group_translate.error_server_start_failed'),
      );
  }

  return {
    form,
    change,
    recent,
    isStarting,
    start: () => void host(form),
    /** With the code and port of before, its travellers are back without doing anything. */
    startAgain(last: LastHostedGroup): void {
      const { hostLanguage: language, name = '', ssid = '', password = '' } = last;
      const asked = { ...form, language, groupName: name, ssid, password };
      setForm(asked);
      void host(asked, last);
    },
    forgetRecent(): void {
      setRecent(null);
      void clearLastHostedGroup();
    },
  };
}
