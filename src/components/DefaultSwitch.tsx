/*
 * A controlled switch in the app's colours: it shows `value` and reports a flip through
 * `onValueChange`, so the caller has to hand the new value back in.
 */
import { Switch } from 'react-native';
import { Colors } from '@/styles/colors';

type Props = {
  value?: boolean;
  onValueChange?: (value: boolean) => void;
  accessibilityLabel?: string;
  disabled?: boolean;
};

export function DefaultSwitch({ value = false, ...props }: Props) {
  return (
    <Switch
      {...props}
      value={value}
      trackColor={{ false: Colors.LIGHT_GRAY_5, true: Colors.PRIMARY_2 }}
      thumbColor={Colors.WHITE}
      // The browser's switch paints its own green otherwise.
      {...({ activeThumbColor: Colors.WHITE } as object)}
    />
  );
}
