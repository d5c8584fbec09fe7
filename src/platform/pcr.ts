import {randomKey} from './randomKey';
import {slice} from './slice';

/** What workers report about reports. */
export const pcr = slice(
  'pcr',
  {
    userId: '',
    /** The id of the report that is being created: what is typed meanwhile belongs to it. */
    pcrId: '',
    pcrDocs: [] as const,
    exception: null as string | null,
  },
  e => ({
    THROW_PCR_EXCEPTION: e.set('exception'),
    CRUD_PCR_EXCEPTION: e.set('exception', {pcrId: ''}),
    RESET_PCR_ERROR: e.run(state => ({...state, exception: null})),
    CREATE_PCR: e.run(state => ({...state, pcrId: String(randomKey())})),
    'home/CLEAR_SELECTED_PCR': e.run(state => ({...state, pcrId: ''})),
  }),
);
