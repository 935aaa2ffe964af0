// First: the router reads the page's address as soon as it loads.
import './openAddress';
// The phone may start the app only to hand over a position.
import './inBackground';
import 'expo-router/entry';
