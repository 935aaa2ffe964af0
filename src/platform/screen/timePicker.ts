import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';

import type { PickTime } from './timePicker.types';

/** Hours and minutes look as the phone is set, and so do its colours. */
export const pickTime: PickTime = ({ minutes, ok, cancel }) =>
  new Promise((done, fail) => {
    DateTimePickerAndroid.open({
      mode: 'time',
      // On a day on which no zone changes its clocks.
      value: new Date(2001, 0, 1, 0, minutes),
      positiveButton: { label: ok },
      negativeButton: { label: cancel },
      onValueChange: (_, chosen) => done(chosen.getHours() * 60 + chosen.getMinutes()),
      onDismiss: () => done(null),
      onError: fail,
    });
  });
