/** A city with its national code, which is looked up after it was typed. */
export interface CityValue {
  readonly name?: string;
  readonly nemsisCode: string;
}
