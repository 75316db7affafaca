/*
 * Shows the rates for a ride, either as the list of models or as a small tag with one line of
 * text. The choice is left to the priority measurer, which weighs the given plan against those of
 * the models.
 */
import { StyleSheet, View } from 'react-native';
import { RidePlanTypeTag } from '@/components/checkout/RidePlanTypeTag';
import { VehicleModelRidePlans } from '@/components/machine/VehicleModelRidePlans';
import { Text } from '@/components/Text';
import type { RidePlanBillingInfo } from '@/models/ridePlanBilling';
import { RidePlanPriorityMeasurer } from '@/models/ridePlanPriority';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

type Props = { ridePlan: RidePlanBillingInfo; vehicleModelRidePlans?: readonly RidePlanBillingInfo[] };

/** What a ride from here costs, in one line or in one for each model. */
export function RidePlanInfoHeader({ ridePlan, vehicleModelRidePlans = [] }: Props) {
  // Having plans for models is not enough to show them: a plan from the rider's campus goes before
  // them, and then the single line below is rendered.
  if (new RidePlanPriorityMeasurer(ridePlan, vehicleModelRidePlans).state === 'VEHICLE_MODEL') {
    return <VehicleModelRidePlans size="mini" vehicleModelRidePlans={vehicleModelRidePlans} />;
  }
  const { type, typeColorStyle, billingIntro } = ridePlan;
  return (
    <View style={styles.row}>
      <RidePlanTypeTag
        size="mini"
        type={type}
        backgroundColor={typeColorStyle.background}
        color={typeColorStyle.text}
      />
      <Text style={styles.text}>{billingIntro}</Text>
    </View>
  );
}

/**
 * Shrinking lets a long text wrap beside the tag instead of running out of the row.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { ...Typography.caption2, flexShrink: 1, color: Colors.TEXT_BLACK, fontWeight: '500' },
});
