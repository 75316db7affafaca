import { useMemo } from 'react';
import type { TextStyle } from 'react-native';
import Renderer from 'react-native-markdown-display';
import { openAddress } from '@/platform/links';
import { faqMarkdownStyles } from '@/styles/faqMarkdownStyles';
import { markdownParser } from './markdownParser';

export type MarkdownProps = {
  text: string;
  /** Laid over the look of the whole text: a width, a spacing. */
  bodyStyle?: TextStyle;
};

/** Nobody's trouble but the text's: an address that nothing on the phone can open. */
function openLink(address: string) {
  openAddress(address).catch(console.warn);
  // The library would open it once more.
  return false;
}

export function MarkdownText({ text, bodyStyle }: MarkdownProps) {
  const styles = useMemo(
    () => (bodyStyle ? { ...faqMarkdownStyles, body: { ...faqMarkdownStyles.body, ...bodyStyle } } : faqMarkdownStyles),
    [bodyStyle],
  );
  return (
    <Renderer style={styles} markdownit={markdownParser} onLinkPress={openLink}>
      {text}
    </Renderer>
  );
}
