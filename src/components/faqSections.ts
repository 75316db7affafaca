/*
 * Turns help articles into pairs of question and answer, the marked ones ahead. The order is
 * settled on the articles themselves, as the labels are gone after the mapping. Titles pass
 * unchanged; bodies become Markdown and lose their tags.
 */
import type { ArticleRecord } from '@/models/records/helpDesk';
import { htmlToMarkdown, withoutTags } from '@/utils/htmlToMarkdown';

type Labelled = { labelNames?: readonly string[] | null };

/** Those marked "top" come first, the last of them foremost. */
export function topQuestionByLabelNames<Article extends Labelled>(articles: readonly Article[]): Article[] {
  const isTop = ({ labelNames }: Article) => !!labelNames?.includes('top');
  // `filter` makes a new array, so `reverse` leaves the caller's list as it was.
  return [...articles.filter(isTop).reverse(), ...articles.filter((article) => !isTop(article))];
}

export type FaqSection = { question: string; answer: string };

export const faqSectionsOf = (articles: readonly (Pick<ArticleRecord, 'title' | 'body'> & Labelled)[]): FaqSection[] =>
  topQuestionByLabelNames(articles).map(({ title, body }) => ({
    question: title,
    answer: withoutTags(htmlToMarkdown(body)),
  }));
