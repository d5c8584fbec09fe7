import {Logger} from '../platform/logger';
import type {Options, PicklistOption} from './picklistOption';

/** Who signs in a section of the standard form. */
export interface SignerOption extends PicklistOption {
  readonly section?: number;
  /** The first word of the name. */
  readonly signatureType?: string;
}
/** Rows come as "Section 1 - Witness": the crew chooses among the witnesses and patients of a section. */
export const withSections = (rows: Options): readonly SignerOption[] =>
  rows.map(row => {
    const section = [1, 2, 3].find(number => row.name?.includes(`Section ${number}`));
    if (!section) return row;
    const name = (row.name ?? '').split(' ').slice(3).join(' ');
    return {...row, name, section, signatureType: name.split(' ')[0]};
  });

/** By the name of who signs. */
export const isOfCrew = (signer: string | null | undefined) => /^(Ambulance|Crew)\b/.test(signer ?? '');

/** Somebody who signs a form of the service's own, or what they write on it. The same can stand in several forms. */
export interface CustomSignatureValue extends PicklistOption {
  readonly parentID: PicklistOption['id'];
  readonly parentName: string | null;
  /** 1: reason, name, relation and phone are required. */
  readonly textInfoRequired: number;
}
export interface CustomSignatureForm {
  readonly id: PicklistOption['id'];
  readonly name: string | null;
  readonly values: readonly CustomSignatureValue[];
  readonly text: string;
}
interface FormRow extends PicklistOption {
  readonly text?: string | null;
  /** Without it the form isn't offered. */
  readonly defineLevel?: number | null;
  readonly textInfoRequired?: number;
}

/** What one piece of a form's text stands for: "$3$" is a signer of type 3, "$-1:Seal Number$" an input with its label. */
function markedBy(piece: string, form: FormRow, types: Options): readonly CustomSignatureValue[] {
  if (!piece.startsWith('$') || piece.startsWith('$pt') || piece.startsWith('$PR')) return [];
  const marker = piece.replaceAll('$', '');
  const id = Number.parseInt(marker, 10);
  const [, label] = marker.split(':');
  if (id < 0 && label === undefined) Logger.error(`Custom form ${form.id}: the marker ${id} has no label`);
  const value = id < 0 ? label !== undefined && {id, name: label} : types.find(type => Number(type.id) === id);
  return value ? [{...value, parentID: form.id, parentName: form.name, textInfoRequired: form.textInfoRequired ?? 0}] : [];
}
/** The forms that can be signed. */
export const customForms = (rows: readonly FormRow[], types: Options): readonly CustomSignatureForm[] =>
  rows.flatMap(form => {
    const {id, name, text, defineLevel} = form;
    if (!text || !defineLevel || !types.length) return [];
    const values = text.split('|').flatMap(piece => markedBy(piece, form, types));
    return values.length ? [{id, name, values, text}] : [];
  });
