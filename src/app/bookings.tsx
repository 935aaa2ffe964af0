import { BookingsListScreen } from '@/booking/bookings/BookingsListScreen';

export default BookingsListScreen;
