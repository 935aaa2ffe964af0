// First: the router reads the page's address as soon as it loads.
import './openAddress';
// Before anything is sent: in the browser it also says whether there is a network.
import '@/platform/steering/steering';
// The phone may start the app only to hand over a position.
import './inBackground';
import 'expo-router/entry';
