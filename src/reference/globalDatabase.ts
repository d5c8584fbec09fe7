import {IndexedDbService} from '../platform/database';
import {DocumentService} from './clientDataService';
import type {PicklistOption} from './picklistOption';

/** A city in its county; the id is "<city>_<state id>_<county>" in lower case but for the state. */
export interface Location {
  readonly id: string;
  readonly city: string;
  readonly state: string;
  readonly county: string;
  readonly nemsisCode: PicklistOption['nemsisCode'];
}
/** Which version of a global document this device holds. */
interface GlobalMetadata {
  readonly id: string;
  readonly lastUpdatedTime: string;
  readonly docGroup: string;
  readonly dataSize: number;
}

/** What all services and users of this device share. */
class GlobalDatabase extends IndexedDbService {
  constructor() {
    super('nelv_global', [
      database => {
        database.createObjectStore('locations', {keyPath: 'id'}).createIndex('[state+city]', ['state', 'city']);
        database.createObjectStore('metadataDataStore', {keyPath: 'id'}).createIndex('docGroup', 'docGroup');
      },
    ]);
  }
}
const database = new GlobalDatabase();

export const LocationsService = {
  addAllLocationsData: (rows: readonly Location[]) => database.addAll(rows, 'locations'),
  createOrUpdateAllLocationsData: (rows: readonly Location[]) => database.updateAll(rows, 'locations'),
  isEmpty: async () => (await database.getCount('locations')) === 0,
  getLocation: (id: string) => database.get<Location>(id, 'locations'),
  getLocationByCityState: (city: string, state: string) =>
    database.getWhereAttributeEquals<Location>('[state+city]', [state, city], 'locations'),
};
class MetadataService extends DocumentService<GlobalMetadata> {
  getDocument = (id: string) => this.database.get<GlobalMetadata>(id, this.table);
}
export const GlobalMetadataService = new MetadataService(database, 'metadataDataStore');
