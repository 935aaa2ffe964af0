/*
 * Plans a trip, swaps two of its days, saves it and opens it offline, all while the backend is
 * switched to its plain mode. That mode and the position are set before the sign-in, so the whole
 * journey runs under them.
 */
import { journey } from './harness';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

/** A wood, where no sight greets who comes near. */
const MONSANTO = { latitude: 38.7303, longitude: -9.1845 };

journey(
  'a backend that knows no more than it must is enough to plan a trip, to change it and to go on it',
  async (phone) => {
    await phone.tell('plain', { on: true });
    await phone.set.position(MONSANTO);
    await signInAs(phone, 'marta');
    await phone.open('/plan');
    await phone.type(/Where would you like to go/, '3 days in Lisbon from today');
    await phone.press('Plan Trip');
    await phone.press('I Agree & Continue');
    await phone.see('3 days in Lisbon');
    await phone.see('Check In');

    await phone.press('Edit');
    // Swapping two days touches both, hence "2 days updated" below. Day 2 is opened offline later,
    // which shows that the copy on the phone is one from after the change.
    await phone.type(/^e\.g\. Make the whole trip/, 'Swap day 2 and day 3');
    await phone.press('Add to request');
    await phone.press('Update itinerary · 1');
    await phone.see('Done · 2 days updated');
    await phone.press('Save changes');
    await phone.press('More actions');
    await phone.press('Save for offline use');
    // Returns only when the sheet says that the trip is saved. Going offline any earlier could
    // leave days or pictures out of the copy.
    await saveTrip(phone);

    await phone.offline();
    await phone.open('/my-trips');
    await phone.pressFirst('View Trip');
    await phone.see('You’re looking at the copy on your phone.');
    await phone.press(/^Details for Day 2: Bairro Alto/);
    await phone.see('Day 2 of 3');
    // The method itself is handed over, not its result, so that until can ask repeatedly while the
    // pictures load.
    await phone.until('the day has its pictures', phone.seesKeptPicture);
    await phone.press('Back');

    await phone.online();
    await phone.press('Check In');
    await phone.press('Check in now');
    await phone.see('Checked in — your location was shared.');
  },
);
