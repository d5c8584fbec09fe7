/*
 * Draws the first section of an entry's page from field descriptions, with the time rows in a list
 * and the others in a grid below.
 */
import {FieldGrid, FormFields} from '../controls/rows/FormFields';
import type {Form, FormField} from '../controls/rows/formField';
import {phiMark} from '../platform/PhiLabel';

interface EntryHeadProps<R> {
  readonly title: string;
  readonly form: Form<R>;
  readonly time: readonly FormField<R>[];
  readonly fields: readonly FormField<R>[];
  /**
   * Marks the whole section, title included, rather than single fields.
   */
  readonly phi?: boolean;
}
/** How the page of an entry begins: when it was, then who did it. */
export const EntryHead = <R extends object>({title, form, time, fields, phi}: EntryHeadProps<R>) => (
  <section className="section" {...phiMark(phi)}>
    <h2 className="section-title">{title}</h2>
    <div className="list">
      <FormFields form={form} rows={time} />
    </div>
    <FieldGrid form={form} rows={fields} />
  </section>
);
