import { BookingsListScreen } from '@/booking/checkout/bookings/BookingsListScreen';

export default BookingsListScreen;
