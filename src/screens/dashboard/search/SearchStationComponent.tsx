/*
 * Draws the search bar and, while there is a keyword, a backdrop and the list of stations under
 * it. It keeps no state: the keyword comes in as a prop, typing goes out through
 * `onStationKeywordChange`, and the parent has to pass the new text back for the field to change.
 * An empty keyword is what closes the search, so backdrop, back button, clear button and a chosen
 * row all call `onClearSearchKeyword`. Matching and sorting are done before the stations get here.
 */
import { FlatList, Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { Text } from '@/components/Text';
import { TextInput } from '@/components/TextInput';
import { TrackedButton } from '@/components/TrackedButton';
import { TestIds } from '@/constants/testIds';
import { useWindowDimensions } from '@/platform/window';
import { Colors } from '@/styles/colors';
import backIcon from '@/styles/images/icon_30px_arrow_back_3x.png';
import clearIcon from '@/styles/images/icon_30px_input-clear_3x.png';
import menuIcon from '@/styles/images/icon_menu.png';
import { Shadows } from '@/styles/shadows';
import { Typography } from '@/styles/typography';
import { MAP_TOP } from '../MapTopLayer';
import { STATION_ROW_HEIGHT, StationListItem } from './StationListItem';
import { type FoundStation, noMatchNotice } from './stationSearch';

/**
 * Shared by the bar, its buttons and the position of the list, which has to start below the bar.
 */
const BAR_HEIGHT = 50;
/**
 * Used by the separator and by `getItemLayout` alike. The two must agree, or the list would look
 * for rows in the wrong place: row 3 starts at 3 * (86 + 5) = 273.
 */
const BETWEEN_ROWS = 5;

type Props = {
  /**
   * Empty or left out: no search is open.
   */
  searchKeyword?: string;
  /**
   * Shown in the order given.
   */
  filterAllStations?: FoundStation[];
  /** Nothing matched: the list shows what else there is. */
  isSuggestion?: boolean;
  /**
   * Reachable only without a keyword, as the back button takes the menu button's place during a
   * search.
   */
  onMenuOpen?: () => void;
  /**
   * Receives the whole text of the field, not just the characters added.
   */
  onStationKeywordChange: (text: string) => void;
  onClearSearchKeyword: () => void;
  /**
   * Receives the entire found entry, so that the parent gets the type along with the station; an
   * id alone may occur in both kinds.
   */
  onSelectedSearchStation: (found: FoundStation) => void;
};

/**
 * Defined outside the component to stay the same component type between renders; otherwise React
 * would mount the separators anew.
 */
const Separator = () => <View style={{ height: BETWEEN_ROWS }} />;

/** The bar along the top of the map; with a keyword in it, also the stations found. */
export function SearchStationComponent({
  searchKeyword = '',
  filterAllStations = [],
  isSuggestion = false,
  onMenuOpen = () => {},
  onStationKeywordChange,
  onClearSearchKeyword,
  onSelectedSearchStation,
}: Props) {
  // Follows the window, so the list keeps to half its height after a rotation or resize too.
  const { height } = useWindowDimensions();
  // A keyword of spaces counts as a search as well, since nothing is trimmed.
  const isSearching = searchKeyword !== '';

  // The backdrop comes first and therefore lies beneath the bar and the list. The back and menu
  // buttons have different keys, so React replaces one with the other instead of carrying one
  // button's state over. `box-none` lets touches on the bare parts of the list's wrapper through
  // to the backdrop, which ends the search.
  return (
    <>
      {isSearching && (
        <TrackedButton
          render={TouchableOpacity}
          activeOpacity={1}
          id={BUTTON_ID.MAIN.CLOSE}
          accessibilityLabel="關閉"
          style={styles.backdrop}
          onPress={onClearSearchKeyword}
        />
      )}
      <View style={styles.bar}>
        {isSearching ? (
          <TrackedButton
            key="back"
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="返回"
            style={styles.button}
            onPress={onClearSearchKeyword}
          >
            <Image source={backIcon} style={styles.icon} />
          </TrackedButton>
        ) : (
          <TrackedButton
            key="menu"
            id={BUTTON_ID.MAIN.DISPLAY('menu')}
            accessibilityLabel="選單"
            style={styles.button}
            onPress={onMenuOpen}
          >
            <Image source={menuIcon} style={styles.icon} />
          </TrackedButton>
        )}
        <TextInput
          testID={TestIds.stationSearchBar}
          accessibilityLabel={TestIds.stationSearchBar}
          placeholder="輸入站點名稱"
          placeholderTextColor={Colors.LIGHT_GREY}
          returnKeyType="search"
          autoCorrect={false}
          value={searchKeyword}
          onChangeText={onStationKeywordChange}
          style={styles.field}
        />
        {isSearching && (
          <TrackedButton
            id={BUTTON_ID.MAIN.CLEAR('searchKeyword')}
            accessibilityLabel="清除"
            style={styles.button}
            onPress={onClearSearchKeyword}
          >
            <Image source={clearIcon} style={styles.icon} />
          </TrackedButton>
        )}
      </View>
      {isSearching && (
        <View style={[styles.found, { height: height / 2 }]} pointerEvents="box-none">
          {isSuggestion && <Text style={styles.notice}>{noMatchNotice(searchKeyword)}</Text>}
          <FlatList
            data={filterAllStations}
            keyExtractor={({ type, station }) => `${type}_${station.id}`}
            getItemLayout={(_, index) => ({
              length: STATION_ROW_HEIGHT,
              offset: index * (STATION_ROW_HEIGHT + BETWEEN_ROWS),
              index,
            })}
            initialNumToRender={8}
            ItemSeparatorComponent={Separator}
            // A row takes the first tap, also while the keyboard is open.
            keyboardShouldPersistTaps="handled"
            renderItem={({ item }) => (
              <StationListItem
                {...item}
                stationId={item.station.id}
                onSelectedStation={() => {
                  // Clearing ends the search and takes the list away; `item` is still held by this
                  // closure, so the station can be reported afterwards.
                  onClearSearchKeyword();
                  onSelectedSearchStation(item);
                }}
              />
            )}
          />
        </View>
      )}
    </>
  );
}

/**
 * `found` is placed absolutely, 8 points below the bar: `MAP_TOP` + 58. Its width matches the
 * bar's, so their edges line up.
 */
const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, backgroundColor: Colors.BACKDROP },
  bar: {
    width: '90%',
    height: BAR_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 10,
    backgroundColor: Colors.WHITE,
    ...Shadows.ON_MAP,
  },
  button: { width: 50, height: BAR_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 30, height: 30 },
  field: {
    ...Typography.text,
    // A line height of its own would cut the letters off on Android.
    lineHeight: undefined,
    flex: 1,
    minWidth: 0,
    height: '100%',
    paddingVertical: 0,
    paddingRight: 12,
    color: Colors.TEXT_BLACK,
    // Browsers frame what is being typed into.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  found: { position: 'absolute', top: MAP_TOP + BAR_HEIGHT + 8, width: '90%' },
  notice: { ...Typography.caption1, paddingBottom: 8, color: Colors.WHITE },
});
