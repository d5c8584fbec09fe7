import {en} from './en';
import {gb} from './gb';

interface Texts {
  readonly [key: string]: string | Texts;
}
type Keys<Tree> = {[K in keyof Tree & string]: Tree[K] extends string ? K : `${K}.${Keys<Tree[K]>}`}[keyof Tree & string];
export type TextKey = Keys<typeof en>;

const TEXT_RESOURCES: {readonly [language: string]: {readonly translation: Texts}} = {en: {translation: en}, gb: {translation: gb}};
let active = 'en';
/** Takes a language tag as devices report it: "en-US". */
export const setLanguage = (tag: string) => {
  active = tag.split('-')[0] ?? 'en';
};

const find = (language: string, key: string) =>
  key
    .split('.')
    .reduce<string | Texts | undefined>(
      (texts, part) => (typeof texts === 'object' ? texts[part] : undefined),
      TEXT_RESOURCES[language]?.translation,
    );
/** The text in the active language, else in English. */
export const text = (key: TextKey): string => {
  const found = find(active, key) ?? find('en', key);
  return typeof found === 'string' ? found : key;
};

type AlertKey = {[K in TextKey]: K extends `${infer Group}.header` ? Group : never}[TextKey];
/** What an alert says: its header and its message stand in one group. */
export const alertText = (group: AlertKey) => ({header: text(`${group}.header`), message: text(`${group}.message`)});
