/*
 * Renders Markdown through a module that is imported on demand, and shows nothing until that
 * module is there.
 */
import { useEffect, useState } from 'react';
import { codeOnDemand } from '@/platform/codeOnDemand';
import type { MarkdownProps } from './MarkdownText';

const renderer = codeOnDemand(() => import('./MarkdownText'));

/** A text of the operator, written in Markdown. */
export function Markdown(props: MarkdownProps) {
  // Starts with code that is loaded already, so that later texts appear at their first render.
  const [code, setCode] = useState(renderer.loaded);
  useEffect(() => {
    if (!code) void renderer.load().then(setCode);
  }, [code]);
  return code && <code.MarkdownText {...props} />;
}
