// First: the router reads the page's address as soon as it loads.
import './openFirstTab';
import 'expo-router/entry';
