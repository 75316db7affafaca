/*
 * Holds the texts and pictures of the introduction, in reading order, as data for the carousel.
 * Rows are plain strings, or small elements where some words are coloured. A last step gives the
 * slides their common styles and exports them. The array is built once when the module loads, so
 * its length can serve to recognise the last slide.
 */
import { StyleSheet } from 'react-native';
import type { CarouselPageItem } from '@/components/CarouselPage';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import one from '@/styles/images/Mission/instruction/missions_instruction_1.png';
import two from '@/styles/images/Mission/instruction/missions_instruction_2.png';
import three from '@/styles/images/Mission/instruction/missions_instruction_3.png';
import four from '@/styles/images/Mission/instruction/missions_instruction_4.png';
import five from '@/styles/images/Mission/instruction/missions_instruction_5.png';
import six from '@/styles/images/Mission/instruction/missions_instruction_6.png';

/**
 * Has to stand above the slides: `highlighted` runs while the module loads and reads these styles
 * at once.
 */
const styles = StyleSheet.create({
  highlight: { color: Colors.LIGHT_ORANGE },
  text: { fontWeight: '500', marginHorizontal: 16 },
  tallPicture: { height: 340 },
});

/**
 * Paired with an ordinary space, it widens the gap around highlighted words and still leaves a
 * place where the line may break.
 */
const NBSP = '\u00a0';
const EMPTY_ROW = ' ';

/** Set off on each side, for whoever reads in a hurry. */
const highlighted = (before: string, words: string, after = '') => (
  <Text>
    {`${before}${NBSP} `}
    <Text style={styles.highlight}>{words}</Text>
    {after && ` ${NBSP}${after}`}
  </Text>
);

/**
 * The position matters: the button of whichever slide comes last begins the missions. Slides
 * without a `bottomButtonContent` leave the button's text to the carousel.
 */
const SLIDES: readonly CarouselPageItem[] = [
  {
    source: one,
    title: '歡迎加入 ravo 挑戰',
    contentSplitByRow: [
      '您將成為萬中選一的 ravo 騎士',
      '透過每日騎乘收集騎乘連擊',
      '完成各項任務獲得資深好禮',
      EMPTY_ROW,
      '快來看看怎麼達成連擊吧！',
    ],
    bottomButtonContent: '瞭解連擊',
    bottomSecondButtonContent: '稍後了解',
  },
  {
    source: two,
    contentSplitByRow: ['當您開啟任務專區後', '將會啟動連擊記數', '每日首次有效騎乘就可以獲得一個連擊'],
  },
  {
    source: three,
    contentSplitByRow: [highlighted('如果', '連續每日騎乘'), '每日都可以新增一個連擊', '連擊越多就能解鎖越多任務獎勵'],
  },
  {
    source: four,
    contentSplitByRow: [
      highlighted('您有', '兩日', '連擊冷凍保護'),
      '保持您的連擊數在兩天不會下降',
      '讓您無論週末、睡過頭都不會錯過',
    ],
  },
  {
    source: five,
    contentSplitByRow: [
      highlighted('只要確保', '三天內', '再次回復騎乘'),
      '即可從原先連擊數繼續累積',
      '避免連擊數失去保護',
      '損失一半的連擊數',
    ],
  },
  {
    source: six,
    contentSplitByRow: [
      '在「個人檔案」中點擊「查看挑戰」',
      '即可看到目前的連擊數跟挑戰任務',
      EMPTY_ROW,
      '我們將不定期新增各式挑戰',
      '千萬不要錯過、一起來存連擊數！',
    ],
    bottomButtonContent: '開始挑戰',
  },
];

/**
 * The first slide gets false in place of a style, so the height of 340 applies from the second on.
 */
export const INSTRUCTION_SLIDES = SLIDES.map((slide, index) => ({
  ...slide,
  customContentTextStyles: styles.text,
  customCarouseImageStyles: index > 0 && styles.tallPicture,
}));
