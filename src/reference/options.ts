import type {ApplicationRule} from '../fieldrules/rules';
import {slice} from '../platform/slice';

export const options = slice('options', {
  rulesOptions: {
    applicationRules: [] as readonly ApplicationRule[],
    indexedApplicationRules: {} as Readonly<Record<string, readonly ApplicationRule[]>>,
  },
});
