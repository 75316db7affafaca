/*
 * Gives lists their layout: a scrolling container, and a row that pushes its two contents to
 * opposite ends above a line across the full width.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Colors } from '@/styles/colors';

export function List({ children }: { children: ReactNode }) {
  return <ScrollView contentContainerStyle={styles.list}>{children}</ScrollView>;
}

type ItemProps = { left?: ReactNode; right?: ReactNode; width?: number };

export function ListItem({ left, right, width }: ItemProps) {
  // Without a width the row takes the window's less 24, so 375 gives 351, and it follows a change
  // of the window. Because of `||`, a width of 0 counts as none.
  const window = useWindowDimensions();
  return (
    <View style={styles.item}>
      <View style={[styles.row, { width: width || window.width - 24 }]}>
        {left}
        {right}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { width: '100%', flexGrow: 1 },
  item: { width: '100%', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: Colors.LIGHT_GRAY },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', padding: 12 },
});
