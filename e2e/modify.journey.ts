/*
 * Drives changes to trips through the app's own pages: in words sent to the backend, by hand on
 * single stops, and from two phones at once. The journeys sign in as maya and find Rome among her
 * trips, or plan one first. openModify leads from the list into the editor, ask sends one wish,
 * and stopsOf reads the open day back to compare it. Answers are held, lost or stepped so that the
 * moments between asking and saving can be checked.
 */
import { pressLong } from './addStop';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const TRIP = '3 days in Rome';

async function openModify(phone: Phone, trip = TRIP): Promise<void> {
  await phone.press(`More actions: ${trip}`);
  await phone.press('Modify trip');
}

/** Those that can be removed by hand, as the open day has them. */
async function stopsOf({ page }: Phone): Promise<string[]> {
  // Reads once without waiting, so a day that is not drawn yet gives an empty list. Callers first
  // wait for something on the page, or poll until the names are there.
  const removals = page.getByRole('button', { name: /^Remove / });
  // "Remove " has seven characters, so "Remove Colosseum" gives "Colosseum".
  return removals.evaluateAll((all) => all.map((one) => one.getAttribute('aria-label')!.slice(7)));
}

/**
 * Expects an empty tray: both labels count the requests in it, and a wish left over would turn the
 * 1 into a 2. It returns while the plan is still being worked on, so callers go on with letPlan.
 */
async function ask(phone: Phone, wish: string): Promise<void> {
  await phone.type(/^e\.g\. Make the whole trip/, wish);
  await phone.press('Add to request');
  await phone.press('Update itinerary · 1');
  await phone.see(/^Updating your trip/);
  // The tray empties when the backend has the request, which only then can go on with it.
  await phone.seeNoMore('Your request · 1');
}

/** Whether the line ends above the buttons at the bottom, which would cover it. */
async function isInSight(phone: Phone, text: string): Promise<boolean> {
  // The last match is measured, in pixels from the top of the viewport. With the button at 560, a
  // line at 500 that is 20 high ends at 520 and is in sight; one at 550 ends at 570 and is not.
  // What has no box, and so is not visible, counts as out of sight.
  const line = await phone.page.getByText(text).last().boundingBox();
  const button = await phone.control('Save changes').boundingBox();
  return !!line && !!button && line.y > 0 && line.y + line.height < button.y;
}

journey(
  'a change in words is watched, dropped, asked for again and kept',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    // The first trip in the list is under way.
    await phone.control('Save for offline use').nth(1).click();
    await saveTrip(phone);
    // Copies are updated by themselves on Wi-Fi only.
    await phone.set.network('mobile');
    await phone.control('View Trip').nth(1).click();
    await phone.see(/^Details for Day 1: Colosseum/);
    await phone.press('Back');

    await phone.page.setViewportSize({ width: 360, height: 640 });
    await openModify(phone);
    await ask(phone, 'Swap day 1 and day 2');
    // The plan moves on by calls of letPlan, so the stage of writing can be seen between the first
    // and the second.
    await phone.letPlan();
    await phone.see(/^Writing /);
    await phone.letPlan();
    await phone.see('Done · 2 days updated');
    await phone.until('what was changed can be read', () => isInSight(phone, 'Day 2 · '));
    await phone.screenshot('modify done');
    await phone.press('Reset');
    await phone.see('Reset changes?');
    // The question has a button with the same name as the one that opened it, and the question's
    // comes last.
    await phone.control('Reset').last().click();
    await phone.see(/^Day 1.*Colosseum/);
    await phone.seeNoMore('Save changes');

    // One half can be done and the other can't: the swap must still go through, with the refusal
    // told beside it.
    await ask(phone, 'Swap day 1 and day 2, and find us another hotel');
    await phone.letPlan(2);
    await phone.see('Done · 2 days updated');
    await phone.see(/^I can’t change where you sleep/);
    await phone.screenshot('modify done in part');
    await phone.press('Save changes');
    await phone.see(/^Details for Day 2: Colosseum/);
    await phone.press(/^Details for Day 2: /);
    await phone.see('Day 2 of 3');
    await phone.see(/Colosseum/);
    await phone.press('Back');
    await phone.press('Back');
    // The pictures of its new days are still to come.
    await phone.see('Saved, update available');
    await phone.screenshot('modify list');
  },
  { plansOnCall: true },
);

journey(
  'who is refused is led to the travellers, or to a new trip with all that this one was asked with',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/plan');
    const field = 'Where would you like to go?';
    await phone.type(field, '4 days in Vienna with my mum in a wheelchair, slowly');
    await phone.press('Plan Trip');
    await phone.press('I Agree & Continue');
    // The backend has the request, and has read it.
    await phone.see(/Relaxed/);
    await phone.letPlan();
    await phone.see(/^Details for Day 1/);
    // The trip is checked before it can be changed.
    await phone.letPlan(3);
    await phone.open('/my-trips');
    await openModify(phone, '4 days in Vienna');

    await ask(phone, 'We’ll be three after all');
    await phone.letPlan();
    await phone.see(/^You can change who’s coming/);
    await phone.screenshot('modify travelers');
    await phone.press('Change travelers');
    await phone.press('More Adults');
    await phone.press('Save · 3 adults');
    await phone.seeNoMore('Save · 3 adults');
    await phone.seeNoMore('Change travelers');

    await ask(phone, 'Go to Salzburg, too');
    await phone.letPlan();
    await phone.press('Plan a new trip for these dates');
    const request = phone.page.getByRole('textbox', { name: field });
    // The text is matched from end to end, so nothing of the first request may be lost or doubled:
    // the new town joins the old one, and the three adults set above follow on a line of their
    // own.
    await phone.until('the old request has the new town', async () =>
      /^4 days in Vienna and Salzburg with my mum in a wheelchair, slowly\n3 adults$/.test(
        await request.inputValue(),
      ),
    );
    await phone.see(/Relaxed/);
    await phone.screenshot('modify new trip');

    // Whoever has cleared the field can come with the same request again.
    for (const time of ['first', 'second']) {
      // The same text arrives twice, and the second time it must fill the field although the query
      // has not changed.
      await phone.set.push({ screen: 'plan', query: 'Kyoto in May' }, { tapped: true });
      await phone.until(`the request is there the ${time} time`, async () =>
        /^Kyoto in May$/.test(await request.inputValue()),
      );
      await request.fill('');
    }
  },
  { plansOnCall: true },
);

journey(
  'stops are changed by hand one at a time while answers are slow or get lost',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/my-trips');
    await openModify(phone);
    const removals = phone.page.getByRole('button', { name: /^Remove / });
    const names = () => stopsOf(phone);
    await phone.until('the stops are there', async () => (await names()).length > 2);
    const [first, second, third] = await names();

    // The removal stays unanswered until behave, which keeps the moment open in which the other
    // buttons must be disabled.
    await phone.tell('misbehave', { match: '^/users/.*/delete_stop', hold: true });
    await phone.press(`Remove ${first}`);
    await phone.press('Delete');
    await phone.until('no other stop can be removed meanwhile', () => removals.last().isDisabled());
    await phone.behave();
    await phone.until('one stop is gone', async () => (await names())[0] === second);

    // The backend carries out the move but its answer is lost, so the app has to catch up. From A,
    // B, C the removal left B, C; B moved down gives C, B. The lost answer is also why
    // ERR_EMPTY_RESPONSE is among the expected errors.
    await phone.tell('misbehave', { match: '^/users/.*/reorder_stops', loseAnswer: true });
    await phone.press(`Move ${second} down`);
    await phone.until('the stops are as the backend has them', async () => {
      const now = await names();
      return now[0] === third && now[1] === second;
    });
    await phone.behave();
    await phone.screenshot('modify by hand');

    await phone.press('Trip details');
    await phone.type('Return flight to', 'Paris');
    await phone.see('Saved');
    // Closes the form, and the next press opens it again, so the value read below has outlived the
    // field it was typed into.
    await phone.press('Trip details');
    await phone.seeNoMore('Return flight to');
    await phone.press('Trip details');
    const home = phone.page.getByRole('textbox', { name: 'Return flight to' });
    await phone.until(
      'the flight is remembered',
      async () => (await home.inputValue()) === 'Paris',
    );

    // Whoever leaves now is told on the trip, also when the app was closed.
    await phone.open('/my-trips');
    await phone.control('View Trip').nth(1).click();
    await phone.see('Your changes aren’t saved yet');
    await phone.press('Review and save');
    await phone.press('Save changes');
    await phone.seeNoMore('Your changes aren’t saved yet');
    await phone.press(/^Details for Day 1: /);
    await phone.see(new RegExp(`^Details for Stop 1: ${third}`));
    await phone.seeNoMore(new RegExp(`: ${first}`));
  },
  { expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);

journey('on two phones, what is removed is what was pressed', async (phone) => {
  const other = await phone.another();
  for (const one of [phone, other]) {
    await signInAs(one, 'maya');
    await one.open('/my-trips');
  }
  await openModify(phone);
  await phone.see('Add Stop');
  const [first, second, third, ...rest] = await stopsOf(phone);

  await other.control('View Trip').nth(1).click();
  await other.press(/^Details for Day 1: /);
  await pressLong(other);
  await other.press('Stop');
  await other.type('Name', 'Aunt Rosa');
  await other.press(/^Adds as stop/);
  await other.press(/^Stop 1 · before/);
  await other.press('Add stop');
  await other.see(/: Aunt Rosa/);

  const isNow = async (...stops: string[]) => (await stopsOf(phone)).join() === stops.join();
  // The list on this phone still reads A, B, C while the backend has Aunt Rosa, A, B, C. Place 1,
  // counted from 0, is B here but A there, so a removal by place would take the wrong stop; Aunt
  // Rosa, A, C must remain.
  await phone.press(`Remove ${second}`);
  await phone.press('Delete');
  await phone.until('that stop is gone and no other', () =>
    isNow('Aunt Rosa', first, third, ...rest),
  );

  await other.open('/my-trips');
  await openModify(other);
  await other.press(`Remove ${third}`);
  await other.press('Delete');
  await other.seeNoMore(`Remove ${third}`);
  // This phone still shows the stop and asks for something already done. The answer must be a
  // message and the latest list, not the loss of another stop.
  await phone.press(`Remove ${third}`);
  await phone.press('Delete');
  await phone.see(`“${third}” is no longer on this day. Here’s your latest plan.`);
  await phone.screenshot('modify on two phones');
  await phone.until('the new plan is shown', () => isNow('Aunt Rosa', first, ...rest));
  await phone.press('Save changes');
  await phone.press(/^Details for Day 1: /);
  await phone.see(new RegExp(`^Details for Stop 2: ${first}`));
});
