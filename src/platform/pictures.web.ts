import { Asset } from 'expo-asset';
import type { ImageSourcePropType } from 'react-native';

/** Loads what is shown when nothing can be loaded any more. */
export function keepAtHand(pictures: ImageSourcePropType[]) {
  for (const picture of pictures) {
    const image = new Image();
    image.fetchPriority = 'low';
    image.src = Asset.fromModule(picture as number).uri;
  }
}
