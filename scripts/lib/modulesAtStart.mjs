import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { createContext, runInContext } from 'node:vm';

/** Stands for everything that a phone brings along: whatever is read or called answers with another one. */
const phonePart = () =>
  new Proxy(function part() {}, {
    get: (target, name) => {
      if (name === 'prototype') return target.prototype;
      // Settings come as JSON texts.
      if (name === Symbol.toPrimitive) return (hint) => (hint === 'number' ? 0 : '{}');
      if (name === Symbol.iterator) return () => [].values();
      return name === 'then' ? undefined : phonePart();
    },
    apply: phonePart,
    construct: phonePart,
  });

/** Runs a phone's bundle up to where the app would draw, and answers how many of its modules took part. */
export function modulesAtStart(folder) {
  const scripts = join(folder, '_expo/static/js/android');
  const bundle = readFileSync(
    join(
      scripts,
      readdirSync(scripts).find((name) => name.endsWith('.js')),
    ),
    'utf8',
  );
  const counts = { ran: 0, all: 0 };
  let firstError;
  let define;
  const idle = () => 0;
  const phone = {
    ...{ performance, URL, AbortController, TextEncoder, TextDecoder },
    ...{ setTimeout: idle, setInterval: idle, setImmediate: idle, clearTimeout: idle, clearInterval: idle },
    console: { log: idle, info: idle, warn: idle, debug: idle, error: idle },
    nativePerformanceNow: () => 0,
    get __d() {
      return (factory, ...rest) => {
        counts.all++;
        const counted = (...args) => {
          counts.ran++;
          try {
            return factory(...args);
          } catch (error) {
            firstError ??= error;
            throw error;
          }
        };
        define(counted, ...rest);
      };
    },
    set __d(own) {
      define = own;
    },
  };
  for (const name of ['nativeModuleProxy', 'nativeFabricUIManager', 'expo']) phone[name] = phonePart();
  for (const name of ['__turboModuleProxy', '__workletsModuleProxy', '__reanimatedModuleProxy']) {
    phone[name] = phonePart();
  }
  for (const name of ['global', 'globalThis', 'window', 'self']) phone[name] = phone;
  runInContext(bundle, createContext(phone));
  // The app's own handler swallows it, and the count would be too small.
  if (firstError) throw firstError;
  return counts;
}
