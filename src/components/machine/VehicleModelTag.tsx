import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { getVehicleInfo } from '@/models/vehicleModelInfo';

type Props = { vehicleModel: string; containerStyle?: StyleProp<ViewStyle>; textStyle?: StyleProp<TextStyle> };

/** The short name of a scooter's model. E-motorbikes have none, and their tag stays empty. */
export const VehicleModelTag = ({ vehicleModel, containerStyle, textStyle }: Props) => (
  <View style={containerStyle}>
    <Text style={textStyle}>{getVehicleInfo(vehicleModel).modelName}</Text>
  </View>
);
