import {cardiacProcedure} from './cardiac';
import {extricationProcedure} from './extrication';
import type {Procedure} from './procedure';

/** Every kind of procedure that can be documented. */
export const procedures = [cardiacProcedure, extricationProcedure] as unknown as readonly Procedure[];
