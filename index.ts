/*
 * Loads gestures and animations first, then registers App as the root.
 */
import 'react-native-gesture-handler';
import 'react-native-reanimated';
import { registerRootComponent } from 'expo';
import { App } from '@/app/App';

registerRootComponent(App);
