/*
 * Reads what riding from a station costs and shows it as up to three rows: the kind of rate, its
 * price, and the ordinary price crossed out. `ratesToShow` is a pure function that settles the
 * words, following the state that `RidePlanPriorityMeasurer` works out. The component handles
 * reading, failure and drawing, and is memoised on the station's type and id.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadFailed } from '@/components/LoadFailed';
import { VehicleModelRidePlans } from '@/components/machine/VehicleModelRidePlans';
import { Text } from '@/components/Text';
import { useStationRidePlan } from '@/hooks/queries/queryHooks';
import type { RidePlanBillingInfo } from '@/models/ridePlanBilling';
import { RidePlanPriorityMeasurer } from '@/models/ridePlanPriority';
import type { Station } from '@/models/station';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';

/**
 * `ridePlan` is the rate that may be special here, `basicRidePlan` the ordinary one to compare it
 * with. The list of model rates may be empty.
 */
type Rates = {
  ridePlan: RidePlanBillingInfo;
  basicRidePlan: RidePlanBillingInfo;
  vehicleModelRidePlans: RidePlanBillingInfo[];
};

/**
 * The optional fields steer the drawing: without `isSpecial` the kind is shown in the plain style,
 * and without `normalPrice` there is no crossed-out row.
 */
type ShownRates = {
  kind: string;
  isSpecial?: true;
  label: string;
  /** A text, or one for each model. Empty at stations of e-motorbikes, whose models have rates of their own. */
  price: string | RidePlanBillingInfo[];
  normalPrice?: string;
};

/** What a station's sheet says about its rates. */
export function ratesToShow({ ridePlan, basicRidePlan, vehicleModelRidePlans }: Rates): ShownRates {
  // With a plan of 9 and a basic plan of 15, a special state shows 9 and crosses out 15.
  // `ORIGINAL` shows 15 as the price, taken from the basic plan, and crosses out nothing.
  const normalPrice = basicRidePlan.shortBillingIntro;
  // There is no default, so TypeScript reports a state that is added later and not handled here.
  // For models the price is the whole list, and the kind is that of its first entry.
  switch (new RidePlanPriorityMeasurer(ridePlan, vehicleModelRidePlans).state) {
    case 'SPECIAL':
    case 'RENTAL_STATION':
      return { kind: ridePlan.type, isSpecial: true, label: '折扣', price: ridePlan.shortBillingIntro, normalPrice };
    case 'VEHICLE_MODEL':
      return {
        kind: vehicleModelRidePlans[0]?.type ?? '',
        isSpecial: true,
        label: '車款',
        price: vehicleModelRidePlans,
      };
    case 'ORIGINAL':
      return { kind: ridePlan.type, label: '價錢', price: normalPrice };
  }
}

const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}</Text>
    <View style={styles.content}>{children}</View>
  </View>
);

type Props = { station?: Pick<Station, 'type' | 'id'> | null };

/** What riding from a station costs this rider. */
export const StationRidePlanInfo = memo(
  function StationRidePlanInfo({ station }: Props) {
    // The reading depends on type and id alone, as does the comparison at the end. Another field
    // of the station used here would have to join that comparison, or its changes would not show.
    const rates = useStationRidePlan(station?.type, station?.id);
    // Asked before the error, and true for repeated reads too: a retry swaps the failure row for
    // this text.
    if (rates.isFetching) return <Text style={styles.value}>費率讀取中...</Text>;
    if (rates.isError) return <LoadFailed fit="row" what="費率" onRetry={rates.refetch} />;

    // An empty price text drops its row. A list passes that test even when it is empty, since it
    // is compared with a string.
    const { kind, isSpecial, label, price, normalPrice } = ratesToShow(rates.data);
    return (
      <View style={styles.rows}>
        <Row label="費率">
          <Text style={[styles.value, isSpecial && styles.special]}>{kind}</Text>
        </Row>
        {price !== '' && (
          <Row label={label}>
            {typeof price === 'string' ? (
              <Text style={styles.value}>{price}</Text>
            ) : (
              <VehicleModelRidePlans vehicleModelRidePlans={price} contentStyle={styles.models} />
            )}
          </Row>
        )}
        {normalPrice !== undefined && (
          <Row label="原價">
            <Text style={styles.normalPrice}>{normalPrice}</Text>
          </Row>
        )}
      </View>
    );
  },
  // Its machines change all the time, and with them the station's record.
  (before, now) => before.station?.type === now.station?.type && before.station?.id === now.station?.id,
);

/**
 * The sheet leaves 60 on each side of this block, so `models` reaches 44 into the right margin and
 * stops 16 short of the edge.
 */
const styles = StyleSheet.create({
  rows: { gap: 6 },
  row: { flexDirection: 'row', gap: 12 },
  label: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  content: { flex: 1 },
  // Tag and price need more than the block's width on most phones.
  models: { marginRight: -44 },
  value: { ...Typography.caption1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  special: { color: Colors.PRIMARY_2, fontWeight: '700' },
  normalPrice: { ...Typography.caption1, color: Colors.TEXT_GRAY_1, textDecorationLine: 'line-through' },
});
