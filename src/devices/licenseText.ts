/** The elements of a driving licence's code, as the North American standard for such cards names them. */
const DriversLicenseFieldLabels = {
  DCA: 'Jurisdiction-specific vehicle class',
  DBA: 'Expiry Date',
  DCS: 'Last Name',
  DAC: 'First Name',
  DBD: 'Issue Date',
  DBB: 'Birth Date',
  DBC: 'Gender',
  DAY: 'Eye Color',
  DAU: 'Height',
  DAG: 'Street',
  DAI: 'City',
  DAJ: 'State',
  DAK: 'Zip',
  DAQ: 'License Number',
  DCF: 'Document Discriminator',
  DCG: 'Issue Country',
  DAH: 'Street 2',
  DAZ: 'Hair Color',
  DCI: 'Place of birth',
  DCJ: 'Audit information',
  DCK: 'Inventory Control Number',
  DBN: 'Alias / AKA Family Name',
  DBG: 'Alias / AKA Given Name',
  DBS: 'Alias / AKA Suffix Name',
  DCU: 'Name Suffix',
  DCE: 'Physical Description Weight Range',
  DCL: 'Race / Ethnicity',
  DCM: 'Standard vehicle classification',
  DCN: 'Standard endorsement code',
  DCO: 'Standard restriction code',
  DCP: 'Jurisdiction-specific vehicle classification description',
  DCQ: 'Jurisdiction-specific endorsement code description',
  DCR: 'Jurisdiction-specific restriction code description',
  DDA: 'Compliance Type',
  DDB: 'Card Revision Date',
  DDC: 'HazMat Endorsement Expiration Date',
  DDD: 'Limited Duration Document Indicator',
  DAW: 'Weight(pounds)',
  DAX: 'Weight(kilograms)',
  DDH: 'Under 18 Until',
  DDI: 'Under 19 Until',
  DDJ: 'Under 21 Until',
  DDK: 'Organ Donor Indicator',
  DDL: 'Veteran Indicator',
  DAA: 'Customer Full Name',
  DAB: 'Customer Last Name',
  DAE: 'Name Suffix',
  DAF: 'Name Prefix',
  DAL: 'Residence Street Address1',
  DAM: 'Residence Street Address2',
  DAN: 'Residence City',
  DAO: 'Residence Jurisdiction Code',
  DAR: 'License Classification Code',
  DAS: 'License Restriction Code',
  DAT: 'License Endorsements Code',
  DAV: 'Height in CM',
  DBE: 'Issue Timestamp',
  DBF: 'Number of Duplicates',
  DBH: 'Organ Donor',
  DBI: 'Non-Resident Indicator',
  DBJ: 'Unique Customer Identifier',
  DBK: 'Social Security Number',
  DBM: 'Social Security Number',
  DCH: 'Federal Commercial Vehicle Codes',
  DBR: 'Name Suffix',
  PAA: 'Permit Classification Code',
  PAB: 'Permit Expiration Date',
  PAC: 'Permit Identifier',
  PAD: 'Permit IssueDate',
  PAE: 'Permit Restriction Code',
  PAF: 'Permit Endorsement Code',
  ZVA: 'Court Restriction Code',
  DAD: 'Middle Name',
} as const;
/**
 * Derived from the table, so a new row there admits its key everywhere at once.
 */
export type LicenseKey = keyof typeof DriversLicenseFieldLabels;
/**
 * Each key is optional: only elements found in the text are present, though their content may be
 * empty.
 */
export type DriversLicenseInfo = {readonly [K in LicenseKey]?: {readonly description: string; readonly content: string}};

/**
 * The type holds these to keys of the table, so a misspelt one doesn't compile.
 */
const DriversLicenseToggleKeys: readonly LicenseKey[] = [
  ...(['DAC', 'DCS', 'DAD', 'DAQ', 'DBB', 'DBC', 'DAU', 'DAG', 'DAI', 'DAJ', 'DAK', 'DCG', 'DAW'] as const),
];
/** Whether the crew is asked about it; the others go along. */
export const isToggleKey = (key: LicenseKey): boolean => DriversLicenseToggleKeys.includes(key);
const isKnown = (key: string): key is LicenseKey => key in DriversLicenseFieldLabels;

/**
 * The key may still be unknown at this stage; parseDriverLicense sorts those out last.
 */
type Element = readonly [key: string, content: string];
/** The second line carries the header, and behind the mark of its first section that section's first element. */
function firstElement(line: string): readonly Element[] {
  // The lookahead consumes nothing, so marks that overlap are tried too: in DLDLDAQ the first DL
  // is followed by DLD, which is unknown, and the second by DAQ, which counts. In the sample,
  // DL004 fails for want of letters and DLDAQ gives DAQ; skipping 5 characters, the mark and the
  // key, leaves the content.
  for (const {1: key = '', index} of line.matchAll(/(?=(?:DL|ID)([A-Z]{3}))/g)) if (isKnown(key)) return [[key, line.slice(index + 5)]];
  // Without a usable mark the licence number is searched for by its key alone; if that is absent
  // too, the line gives nothing.
  const at = line.indexOf('DAQ');
  return at < 0 ? [] : [['DAQ', line.slice(at + 3)]];
}
/**
 * A code that isn't listed here is kept as it was read.
 */
const GENDERS: Readonly<Record<string, string>> = {1: 'Male', 2: 'Female'};

/** New York writes both given names into one element, and 510 for 70 inches. */
function asNewYork([key, content]: Element): readonly Element[] {
  // DCT is missing from the table, so it has to be split before unknown keys are dropped.
  // FIRST,SECOND gives DAC FIRST and DAD SECOND; without a comma there is no DAD.
  if (key === 'DCT') {
    const [first = '', middle] = content.split(',');
    return [...(middle === undefined ? [] : [['DAD', middle] as const]), ['DAC', first]];
  }
  // A height with anything but digits, such as 070 IN, is left alone.
  if (key !== 'DAU' || !/^\d+$/.test(content)) return [[key, content]];
  // The first digit is feet and the rest inches: 510 gives 12 * 5 + 10 = 70, and 506 gives 66.
  return [[key, String(12 * Number(content.slice(0, 1)) + Number(content.slice(1)))]];
}

/** Reads the text of a licence's code; one that is no licence has no elements. */
export function parseDriverLicense(text: string): DriversLicenseInfo {
  const lines = text.split('\n');
  // Outside the second line, the first three characters are the key and the rest, up to a carriage
  // return, is the content. Lines of another kind give keys that aren't known and vanish below.
  const elements = lines.flatMap((line, n): readonly Element[] =>
    n === 1 ? firstElement(line) : [[line.slice(0, 3), line.slice(3).split('\r')[0]?.trim() ?? '']],
  );
  // Searched for in all lines beforehand, because the state may come after the names and the
  // height that depend on it.
  const isNewYork = lines.some(line => line.trimEnd() === 'DAJNY');
  // If a key occurs twice, the later content replaces the earlier.
  const info: Record<string, {description: string; content: string}> = {};
  for (const [key, whole] of isNewYork ? elements.flatMap(asNewYork) : elements) {
    // The next section begins behind a carriage return.
    const content = whole.split('\r')[0] ?? '';
    if (isKnown(key))
      info[key] = {description: DriversLicenseFieldLabels[key], content: key === 'DBC' ? (GENDERS[content] ?? content) : content};
  }
  return info;
}

/** Stands for a licence where there is none to scan. */
const SAMPLE = `@
ANSI 636045090002DL00410288ZW03290015DLDAQWDL48213907
DCSWHITCOMBE
DACELEANOR
DADMARGARET
DBB03141954
DBC2
DAU064 IN
DAW142
DAG48 JUNIPER HOLLOW ROAD APT 3 B
DAIPORT ALDER
DAJWA
DAK984020000
DCGUSA
DAYBRO
DAZGRY
DBA03142030
DBD03142022
DCFWDL48213907A
DCANONE
DDAF
DDB01012020
DDK1`;
/**
 * Goes through the same reading as a scanned text, and gives a new object at each call. Its DBC of
 * 2 comes out as Female; its height stays 064 IN, as the state isn't New York.
 */
export const sampleLicense = (): DriversLicenseInfo => parseDriverLicense(SAMPLE);
