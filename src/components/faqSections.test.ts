/*
 * Marked articles come out in reverse, C before A; the others keep their order, and D without
 * labels counts as unmarked.
 */
import { topQuestionByLabelNames } from './faqSections';

test('the foremost questions', () => {
  const article = (title: string, labelNames?: string[]) => ({ title, labelNames });
  const articles = [article('A', ['top']), article('B', ['x']), article('C', ['top']), article('D')];
  expect(topQuestionByLabelNames(articles).map(({ title }) => title)).toEqual(['C', 'A', 'B', 'D']);
});
