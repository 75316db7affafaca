/*
 * Keeps the look of the announcement types in one table and hands it out as three maps from type
 * to property. The list takes the subtitles from them, the banner the pictures and the styles of
 * the texts laid over these. As the table is a Record over AnnouncementType, a type without a look
 * doesn't compile.
 */
import type { ImageSourcePropType, TextStyle, ViewStyle } from 'react-native';
import type { AnnouncementType } from '@/constants/announcementTypes';
import { Colors } from '@/styles/colors';
import discountBanner from '@/styles/images/Announcement/discount_banner.png';
import safeBanner from '@/styles/images/Announcement/safe_banner.png';
import systemBanner from '@/styles/images/Announcement/system_banner.png';
import systemUpdateBanner from '@/styles/images/Announcement/system_update_banner.png';
import temporaryBanner from '@/styles/images/Announcement/temporary_banner.png';

/**
 * The numbers count in the fixed width of 355 at which the banner lays its texts out before it
 * scales them: a margin of 57 becomes 114 on a banner of 710.
 */
type BannerStyle = {
  /** The label with the type's name. */
  type: TextStyle;
  /** The box of the title, below the label. */
  titleWrap: ViewStyle;
  /**
   * Sits inside titleWrap, so a padding here takes from the width of that box: for safe, 270 - 53
   * leaves 217 for the text.
   */
  title: TextStyle;
};

type Look = {
  subTitle: string;
  bannerImage: ImageSourcePropType;
  /** Where the texts stand on the picture, in its own points. */
  bannerStyle: BannerStyle;
};

/** How each type looks; `announcementTypeNameMap` has the names. */
const LOOKS: Record<AnnouncementType, Look> = {
  system: {
    subTitle: '系統施工中，敬請見諒',
    bannerImage: systemBanner,
    bannerStyle: {
      type: { color: Colors.PRIMARY_2, marginLeft: 57, marginTop: 30 },
      titleWrap: { marginLeft: 57, marginTop: 4, width: 250 },
      title: { color: Colors.PRIMARY_1 },
    },
  },
  systemUpdate: {
    subTitle: '系統更新了！趕緊查看吧',
    bannerImage: systemUpdateBanner,
    bannerStyle: {
      type: { color: Colors.PRIMARY_2, marginLeft: 18, marginTop: 20 },
      titleWrap: { marginLeft: 18, marginTop: 4, width: 220 },
      title: { color: Colors.PRIMARY_1 },
    },
  },
  temporary: {
    subTitle: '各位咘友請注意～ 點擊查看',
    bannerImage: temporaryBanner,
    bannerStyle: {
      type: { color: Colors.PRIMARY_2, marginLeft: 18, marginTop: 20 },
      titleWrap: { marginLeft: 18, marginTop: 4, width: 250 },
      title: { color: Colors.TEXT_WHITE },
    },
  },
  discount: {
    subTitle: '把握機會！錯過不再',
    bannerImage: discountBanner,
    bannerStyle: {
      type: { color: '#F08041', marginLeft: 18, marginTop: 20 },
      titleWrap: { marginLeft: 18, marginTop: 4, width: 250 },
      title: { color: Colors.PRIMARY_1 },
    },
  },
  safe: {
    subTitle: '騎乘時中，安全第一',
    bannerImage: safeBanner,
    bannerStyle: {
      type: { color: Colors.PRIMARY_1, marginLeft: 53, marginTop: 45 },
      titleWrap: { width: 270 },
      title: { color: Colors.PRIMARY_2, paddingLeft: 53 },
    },
  },
};

/**
 * Takes one property out of each row: column('bannerImage') gives { system: systemBanner, ... }.
 * The cast is needed because Object.entries and Object.fromEntries know the keys only as strings;
 * it holds because the types are carried over unchanged.
 */
const column = <Key extends keyof Look>(key: Key) =>
  Object.fromEntries(Object.entries(LOOKS).map(([type, look]) => [type, look[key]])) as Record<
    AnnouncementType,
    Look[Key]
  >;

/**
 * The maps are built while the module loads, so the table and column have to stand above them.
 */
export const announcementTypeSubTitleMap = column('subTitle');
export const announcementTypeBannerImageMap = column('bannerImage');
export const announcementTypeBannerStyleMap = column('bannerStyle');
