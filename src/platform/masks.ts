/** Typed digits in the groups of the form, those beyond it dropped; a text with anything else is refused. */
export function grouped(text: string, separator: string, form: RegExp): string {
  const digits = text.replaceAll(separator, '');
  const groups = /\D/.test(digits) ? null : form.exec(digits);
  return groups?.slice(1).filter(Boolean).join(separator) ?? '';
}

export const formatPhoneNumber = (text: string) => grouped(text, '-', /(\d{1,3})(\d{1,3})?(\d{1,4})?/);
export const formatSsn = (text: string) => grouped(text, '-', /(\d{1,3})(\d{1,2})?(\d{1,4})?/);

export const capitalize = (text: string) => text.slice(0, 1).toUpperCase() + text.slice(1).toLowerCase();
