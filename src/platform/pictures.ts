import type { ImageSourcePropType } from 'react-native';

/** On phones every picture is part of the build. */
export function keepAtHand(_pictures: ImageSourcePropType[]) {}
