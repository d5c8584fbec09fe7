import type {Options} from '../../reference/picklistOption';

/** The options whose names contain the text, in any letter case. One without a name never matches, not even an empty text. */
export function matching(options: Options, search: string): Options {
  const wanted = search.trim().toLowerCase();
  return options.filter(({name}) => name?.toLowerCase().includes(wanted));
}
