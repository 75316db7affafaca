/*
 * Fetches the articles for a label, turns them into questions with answers, and lists them with at
 * most one answer unfolded. The query decides what is rendered: a loading animation, a failure
 * card with a retry, or the list. The one piece of local state is the index of the open row; a row
 * learns only whether it is open and what a press does.
 */
import { useMemo, useState } from 'react';
import { Image, StyleSheet, TouchableOpacity, View } from 'react-native';
import { useZendeskFAQByLabel } from '@/hooks/queries/userQueryHooks';
import { Colors } from '@/styles/colors';
import arrowDown from '@/styles/images/icon_arrow_down.png';
import arrowUp from '@/styles/images/icon_arrow_up.png';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { faqSectionsOf } from './faqSections';
import { LoadFailed } from './LoadFailed';
import { LoadingAnimation } from './LoadingAnimation';
import { Markdown } from './Markdown';
import { Text } from './Text';

type QuestionProps = { text?: string; isActive: boolean; onPress: () => void };

const Question = ({ text = '', isActive, onPress }: QuestionProps) => (
  <TouchableOpacity
    accessibilityRole="button"
    aria-expanded={isActive}
    activeOpacity={0.6}
    style={styles.question}
    onPress={onPress}
  >
    <Text style={styles.title}>{text}</Text>
    <Image source={isActive ? arrowUp : arrowDown} style={styles.arrow} />
  </TouchableOpacity>
);

/** The help desk's answers that carry a label. One at a time is open. Nobody who wants something else waits for them. */
export function FAQAccordion({ label = null }: { label?: string | null }) {
  const { data: articles, isLoading, isError, refetch } = useZendeskFAQByLabel(label);
  // null means that all are closed. A single index keeps a second answer from staying open: with 2
  // open, a press on 0 sets 0, and a press on 2 sets null.
  const [open, setOpen] = useState<number | null>(null);
  // Worked out again only for other `articles`, not at each unfolding. Before there is data it
  // gets an empty list.
  const sections = useMemo(() => faqSectionsOf(articles ?? []), [articles]);

  if (isLoading) {
    return (
      <View style={styles.waiting}>
        <LoadingAnimation />
      </View>
    );
  }

  // An error counts only while there is nothing to show; articles already at hand stay on the page
  // when a later load fails.
  if (isError && !articles) {
    return (
      <View style={styles.failed}>
        <LoadFailed fit="card" what="常見問題" onRetry={refetch} />
      </View>
    );
  }
  return (
    <View>
      {sections.map(({ question, answer }, index) => (
        // Two articles may ask the same.
        // biome-ignore lint/suspicious/noArrayIndexKey: the list comes as a whole
        <View key={index}>
          <Question text={question} isActive={index === open} onPress={() => setOpen(index === open ? null : index)} />
          {index === open && (
            <View style={styles.answer}>
              <Markdown text={answer} />
            </View>
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  question: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    minHeight: 56,
    paddingHorizontal: SIDE_MARGIN,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Colors.LIGHT_GRAY,
  },
  title: { ...Typography.text, flex: 1, color: Colors.TEXT_BLACK, fontWeight: '500' },
  arrow: { width: 12, height: 7 },
  waiting: { alignItems: 'center', paddingVertical: 24 },
  failed: { marginHorizontal: SIDE_MARGIN },
  answer: { paddingHorizontal: SIDE_MARGIN, paddingVertical: 8, backgroundColor: Colors.LIGHT_GRAY_8 },
});
