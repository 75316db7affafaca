/*
 * Lists a short explanation for each fence type it is given, one coloured row apiece and in the
 * order of the types. The wording, icons and colours come from the fence specification, so this
 * component only looks them up and lays them out.
 */
import { Image, StyleSheet, View } from 'react-native';
import { EvenText } from '@/components/EvenText';
import { Text } from '@/components/Text';
import { type EFenceType, SpecificEFenceSpecification } from '@/models/specificEFence';
import { Colors } from '@/styles/colors';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';

/**
 * Looked up once when the module loads, as the descriptions do not depend on props.
 */
const DESCRIPTIONS = SpecificEFenceSpecification.getEFenceDescriptionConfigs();

/** What the areas mean that the rider has just pressed on the map. */
export function SpecificEFencesDescription({ specificEFenceTypes = [] }: { specificEFenceTypes?: EFenceType[] }) {
  return specificEFenceTypes.map((type) => {
    // An empty type or one without a description gives no row instead of an error.
    const config = type && DESCRIPTIONS[type];
    if (!config) return null;
    const { name, icon, description, color } = config;
    return (
      <View key={name} style={[styles.row, { backgroundColor: color }]}>
        <Image source={icon} style={styles.icon} />
        <Text style={styles.name}>{name}</Text>
        <EvenText style={styles.description}>{description}</EvenText>
      </View>
    );
  });
}

/**
 * Name and description share the room beside the icon as one to two.
 */
const styles = StyleSheet.create({
  row: {
    width: '80%',
    flexDirection: 'row',
    alignItems: 'center',
    // So little that the longest name stays on one line of the smallest phones.
    gap: 4,
    marginTop: 6,
    padding: 6,
    borderRadius: 10,
    ...Shadows.ON_MAP,
  },
  icon: { width: 24, height: 24 },
  name: { ...Typography.caption1, flex: 1, color: Colors.TEXT_BLACK, fontWeight: '700', textAlign: 'center' },
  description: { ...Typography.caption1, flex: 2, color: Colors.TEXT_BLACK },
});
