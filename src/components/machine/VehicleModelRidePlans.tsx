/*
 * Lists scooter models with a short price text each, one row per model. The plans that come in are
 * sorted and filtered by a fixed list of models, then each is drawn as a name tag with its price
 * beside it.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { EvenText } from '@/components/EvenText';
import { VehicleModelTag } from '@/components/machine/VehicleModelTag';
import { MachineConstants } from '@/constants/machines';
import type { RidePlanBillingInfo } from '@/models/ridePlanBilling';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * This order is the order of the rows; a plan for a model that isn't here gets no row.
 */
const MODELS = [MachineConstants.SCOOTER_103PG, MachineConstants.SCOOTER_C5, MachineConstants.SCOOTER_WGT];

type Props = {
  vehicleModelRidePlans?: readonly RidePlanBillingInfo[];
  size?: 'normal' | 'mini';
  contentStyle?: StyleProp<ViewStyle>;
};

/** What each scooter model costs, always in the same order. */
export function VehicleModelRidePlans({ vehicleModelRidePlans = [], size = 'normal', contentStyle }: Props) {
  // `flatMap` drops the empty array that stands for a model without a plan. Of two plans for one
  // model the first wins, which also keeps the row keys unique.
  const plans = MODELS.flatMap((model) => vehicleModelRidePlans.find(({ vehicleType }) => vehicleType === model) ?? []);
  if (vehicleModelRidePlans.length === 0) return null;
  return (
    <View style={[styles.column, contentStyle]}>
      {plans.map(({ vehicleType = '', shortBillingIntro }) => (
        <View key={vehicleType} style={styles.row}>
          <VehicleModelTag vehicleModel={vehicleType} containerStyle={styles.tag} textStyle={styles.model} />
          <EvenText style={[styles.price, size === 'mini' && Typography.caption2]}>{shortBillingIntro}</EvenText>
        </View>
      ))}
    </View>
  );
}

/**
 * The tags' minimum width lines up the prices of short names; `flexShrink` lets a long price wrap
 * within the row.
 */
const styles = StyleSheet.create({
  column: { alignItems: 'flex-start', gap: 4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: { minWidth: 60, borderRadius: 5, alignItems: 'center', backgroundColor: Colors.LIGHT_GRAY },
  model: { ...Typography.caption2, color: Colors.TEXT_BLACK },
  price: { ...Typography.caption1, flexShrink: 1, color: Colors.TEXT_BLACK, fontWeight: '500' },
});
