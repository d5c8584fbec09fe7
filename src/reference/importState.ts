import {slice} from '../platform/slice';

/** The import of a service's reference documents: its failure, and the signal that the documents are there. */
export const clientData = slice('clientData', {clientDataImportError: null as string | null}, e => ({
  SET_CLIENT_DATA: e.event(),
  ON_CLIENT_DATA_IMPORT_SUCCESS: e.event(),
}));
export const globalData = slice('globalData', {isGlobalDataLoading: false}, e => ({
  IS_GLOBAL_DATA_LOADING: e.set('isGlobalDataLoading'),
}));
