/**
 * What is wrong with one field of a report. A field of a section with several entries is looked at in each of them.
 * @param {{
 *   section?: string[], path: string[], minimum?: number | null, maximum?: number | null, format?: string,
 *   pattern?: string, message?: string, withSeconds?: {pattern: string, message: string},
 * }} field
 * @param {object} report
 * @param {boolean} seconds
 * @param {{isValidNelvVynDate: (text: unknown) => boolean, isValidNemsisDOB: (text: unknown) => boolean, today: () => string}} dates
 */
export default function faultsOf(field, report, seconds, dates) {
  const {section, path, minimum, maximum, format, message} = field;
  const at = (/** @type {any} */ record, /** @type {string[]} */ keys) => keys.reduce((inner, key) => inner?.[key], record);
  const isSet = (/** @type {unknown} */ bound) => typeof bound === 'number' && (bound !== 0 || !section);
  const formatFault = () => {
    if (format === 'nemsis-dob') return `Must be in the format: MM/DD/YYYY and not greater than ${dates.today()}`;
    return message ?? 'Incorrect format';
  };
  const faults = (/** @type {unknown} */ value) => {
    const isValid = format === 'nelv-vyn-date' ? dates.isValidNelvVynDate : dates.isValidNemsisDOB;
    const found = [
      isSet(minimum) && Number(value) < Number(minimum) && (message ?? `Must be >= ${minimum}`),
      isSet(maximum) && Number(value) > Number(maximum) && (message ?? `Must be <= ${maximum}`),
      format && !isValid(value) && formatFault(),
    ].filter(Boolean);
    if (found.length && !section) return found.slice(0, 1);
    const {pattern, message: patternMessage} = seconds && field.withSeconds ? field.withSeconds : field;
    const misses = pattern && !new RegExp(pattern).test(String(value));
    return misses ? [...found, patternMessage ?? 'Must be in the correct pattern'] : found;
  };
  const entries = section ? at(report, section) : [report];
  if (!Array.isArray(entries)) return [];
  return entries.flatMap(entry => {
    const value = at(entry, path);
    if (value === undefined || value === null || value === '') return [];
    return faults(value).map(errorMessage => ({errorMessage, cardinalityKey: section ? entry.key : '', result: false}));
  });
}
