import type {State} from '../state';
import type {Options, PicklistOption} from './picklistOption';

type Setting = keyof State['configurations']['serviceConfig'];

/** The option that a setting of the service names as its usual answer; units are named by the text of an attribute. */
export function usualOption({configurations}: State, list: Options, setting: Setting, text?: 'id' | 'name'): PicklistOption | null {
  const usual = configurations.serviceConfig[setting];
  return list.find(option => (text ? String(option[text]) : option.id) === usual) ?? null;
}
