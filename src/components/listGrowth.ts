import { useState } from 'react';

/** How much of a long list is rendered. */
export type Growth = { count: number; isEndSeen: boolean };

export type GrowthRules = {
  /** So many at first, and so many more each time. */
  step: number;
  /** New content begins at the first step again. Otherwise it shows as many as before. */
  startsAgain?: boolean;
  /** The foot calls the list whole only once the rider has been there, however short it is. */
  isEndForRider?: boolean;
};

export const isWhole = ({ count, isEndSeen }: Growth, total: number, { isEndForRider }: GrowthRules) =>
  count >= total && (isEndSeen || !isEndForRider);

export function grow(now: Growth, event: 'end' | 'newContent', total: number, rules: GrowthRules): Growth {
  const { step, startsAgain } = rules;
  if (event === 'newContent') return { count: startsAgain ? step : now.count, isEndSeen: false };
  if (isWhole(now, total, rules)) return now;
  const count = now.count + step;
  return { count, isEndSeen: count >= total };
}

/** `content` tells one list from another: a filter's name, or the data as text. */
export function useListGrowth(total: number, rules: GrowthRules, content = '') {
  const [state, setState] = useState({ growth: { count: rules.step, isEndSeen: false }, content });
  let { growth } = state;
  if (content !== state.content) {
    growth = grow(growth, 'newContent', total, rules);
    setState({ growth, content });
  }
  return {
    count: growth.count,
    isWhole: isWhole(growth, total, rules),
    // Reckoned from what is rendered: several events before the next render add one step only.
    showMore: () => setState({ growth: grow(growth, 'end', total, rules), content }),
  };
}
