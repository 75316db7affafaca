/*
 * Checks the battery's bar and the names on the model tags. The widths follow from 18 for a full
 * bar: 49 gives 0.49 × 18 = 8.82, and 140 is cut to 100.
 */
import { render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import { Colors } from '@/styles/colors';
import { Battery } from './Battery';
import { VehicleModelTag } from './VehicleModelTag';

test.each([
  [undefined, 0, Colors.ORANGE],
  [49, 8.82, Colors.ORANGE],
  [50, 9, Colors.PRIMARY_2],
  [140, 18, Colors.PRIMARY_2],
])('a charge of %p draws a bar %p wide', (power, width, backgroundColor) => {
  render(<Battery power={power} />);
  expect(screen.getByTestId('battery-charge')).toHaveStyle({ width, backgroundColor });
});

test('names scooter models', () => {
  render(
    <View>
      {['103pg', 'c5', 'wgt', 'EM25'].map((model) => (
        <VehicleModelTag key={model} vehicleModel={model} />
      ))}
    </View>,
  );
  // The pattern would also catch `EM25` if its tag printed the code, so three results prove that
  // tag empty.
  expect(screen.getAllByText(/\d/).map(({ props }) => props.children)).toEqual(['1.0', '2.0', '3.0']);
});
