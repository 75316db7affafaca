/*
 * Renders the wrapper with and without a usable key and expects its child to show each time.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FeatureFlags } from './featureFlags';

// The library asks for its flags every minute.
jest.useFakeTimers();

/**
 * As long as the pattern wants each half: the last two keys reach the provider, the first two
 * don't.
 */
const half = 'x'.repeat(22);

test.each([undefined, 'configcat-sdk-1/short', `${half}/${half}`, `configcat-sdk-1/${half}/${half}`])(
  'the app shows with the key %s',
  (sdkKey) => {
    const { unmount } = render(
      <FeatureFlags sdkKey={sdkKey}>
        <Text>ravo</Text>
      </FeatureFlags>,
    );
    expect(screen.getByText('ravo')).toBeOnTheScreen();
    unmount();
  },
);
