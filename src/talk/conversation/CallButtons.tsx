import { StyleSheet, View } from 'react-native';

import { useLoaded } from '@/core/client/useLoaded';
import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { openPhone } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import { countryIn, emergencyNumbers } from '@/sentences/emergencies/countries';

import { emergencyTexts } from '../emergencies/emergencyTexts';
import { findOwnTripNow } from '../emergencies/tripsNow';

const ANYWHERE = '112';
type Service = 'call' | 'police' | 'ambulance' | 'fire';

/** The services of a country, or one button where they share a number. */
function servicesIn(country: string): [Service, string][] {
  const numbers = Object.entries(emergencyNumbers(country) ?? {}) as [Service, string][];
  const [first, ...others] = new Set(numbers.map(([, number]) => number));
  return others.length ? numbers : [['call', first ?? ANYWHERE]];
}

/** For the likeliest country, and those with the same numbers. The answer names all others. */
function callsFor([likeliest = '', ...others]: readonly string[]) {
  const services = servicesIn(likeliest);
  const isAlike = (country: string) => String(servicesIn(country)) === String(services);
  return { services, alike: [likeliest, ...others.filter(isAlike)] };
}

/** Below the answer to a call for help: who comes, and the way to the SOS of the trip under way. */
export function CallButtons({ countries }: { countries: readonly string[] }) {
  const t = useTexts(emergencyTexts);
  const locale = useLocale();
  const { user } = useAuth();
  const { data: trip } = useLoaded(user && findOwnTripNow, user?.id ?? 0);
  const { services, alike } = callsFor(countries);
  return (
    <>
      <View style={styles.country}>
        {countries.length > 0 && (
          <Text tinted size="small" weight="bold">
            {alike.map((country) => countryIn(locale, country)).join(' · ')}
          </Text>
        )}
        <View style={styles.buttons}>
          {services.map(([service, number]) => (
            <Button
              key={service}
              kind="danger"
              icon="phone"
              title={t(`emergency.${service}`, { number })}
              onPress={() => void openPhone(number)}
            />
          ))}
        </View>
      </View>
      {trip && (
        <View style={styles.buttons}>
          <Button
            kind="end"
            icon="shield"
            title={t('emergency.sos')}
            onPress={() => openWatchOverMe(trip)}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  country: { gap: space.s },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
