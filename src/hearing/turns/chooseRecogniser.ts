import { googlePlayServices } from '@/core/location/googlePlayServices';
import { systemRecogniser } from '@/platform/hearing/systemRecogniser';
import { network } from '@/platform/network/network';
import { offlineSpeechStatus } from '../capability/speechCapability';
import { googleOnDeviceTag } from '../capability/speechPacks';
import { ownModels } from '../recogniser/ownModels';

/** "native" is the phone's recogniser, with a pack that it has or with the network. */
export type SpeechEngineChoice =
  | { mode: 'native'; onDevice: boolean; lang: string }
  | { mode: 'sherpa' }
  | { mode: 'unavailable' };

async function resolveOwn(tag: string): Promise<SpeechEngineChoice> {
  return { mode: (await ownModels.isSherpaSttReady(tag)) ? 'sherpa' : 'unavailable' };
}

export async function resolveOfflineEngine(
  tag: string,
  { skipPlatform = false } = {},
): Promise<SpeechEngineChoice> {
  const pack = skipPlatform ? null : await googleOnDeviceTag(tag);
  return pack ? { mode: 'native', onDevice: true, lang: pack } : resolveOwn(tag);
}

/** Which kind hears best with a network: phones without Google often list a service that can't. */
export async function resolveSttMode(tag?: string): Promise<'native' | 'sherpa'> {
  let services: string[];
  try {
    services = systemRecogniser.services();
  } catch {
    return 'sherpa';
  }
  if (services.length && (await googlePlayServices())) return 'native';
  if (await ownModels.isSherpaSttReady(tag)) return 'sherpa';
  const status = tag ? await offlineSpeechStatus(tag) : null;
  if (status?.state === 'downloadable' && status.source === 'model') return 'sherpa';
  return services.some((name) => !/google/i.test(name)) ? 'native' : 'sherpa';
}

/** What hears a turn that begins now. */
export async function resolveSttEngine(
  tag: string,
  offline?: boolean,
): Promise<SpeechEngineChoice> {
  if (offline ?? !network.state().online) return resolveOfflineEngine(tag);
  return (await resolveSttMode(tag)) === 'sherpa'
    ? resolveOwn(tag)
    : { mode: 'native', onDevice: false, lang: tag };
}
