import { useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { getScreenHeader } from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useLatest } from '@/utils/useLatest';

/** A lesson's title and its way back, which is always there. */
export function useLessonHeader(title: string, goBack: () => void) {
  const { setOptions } = useAppNavigation();
  const latest = useLatest(goBack);
  const latestSetOptions = useLatest(setOptions);

  useLayoutEffect(() => {
    const header = getScreenHeader({
      title: (
        <View style={styles.room} pointerEvents="none">
          <Text role="heading" numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        </View>
      ),
      shadowShown: false,
      dividerShown: false,
      goBack: () => latest.current(),
    });
    latestSetOptions.current({ header, headerShown: true });
  }, [title]);
}

/** Back where the rider came from; behind a screen that a link has opened lies the map. */
export function useWayBack() {
  const { goBack, hasPerviousRoute, canGoBack, push } = useAppNavigation();
  return () => (hasPerviousRoute || canGoBack() ? goBack() : push('DASHBOARD_SCREEN'));
}

const styles = StyleSheet.create({
  // Some are longer than the room between two buttons, of which there is only one.
  room: { width: 230, alignItems: 'center' },
  title: { ...Typography.headline, color: Colors.TEXT_BLACK, fontWeight: '500' },
});
