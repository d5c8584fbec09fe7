import {type IndexedDbService, ServiceDatabase} from '../platform/database';

/** Documents of one table, each under its id. */
export class DocumentService<Document extends {readonly id: string}> {
  constructor(
    protected readonly database: IndexedDbService,
    protected readonly table: string,
  ) {}
  getAllDoc = () => this.database.getAll<Document>(this.table);
  /** Fails when there is one with that id. */
  createDocument = (document: Document) => this.database.addWithKey(document, this.table, document.id);
  /** Leaves the fields that aren't given as they are. */
  updateDocument = (document: Partial<Document> & {readonly id: string}) => this.database.update(document.id, document, this.table);
  createOrUpdateDocument = (document: Document) => this.database.createOrUpdate(document.id, document, this.table);
  removeDoc = (id: string) => this.database.remove(id, this.table);
  isEmpty = async () => (await this.database.getCount(this.table)) === 0;
}

/** A stored reference document of a service: rows of a code table, or rules. */
export interface ClientDataDocument<Row = unknown> {
  readonly id: string;
  readonly createDateTime: string;
  readonly contentType: string;
  readonly contentDataType: string;
  readonly entity?: readonly Row[];
  readonly rules?: readonly unknown[];
}

/** The reference documents of one service on this device. */
export class ClientDataService extends DocumentService<ClientDataDocument> {
  constructor(serviceId: string) {
    const database = new ServiceDatabase(serviceId);
    super(database, database.clientData.name);
  }
  getDocument = <Row>(id: string) => this.database.get<ClientDataDocument<Row>>(id, this.table);
  getRulesDocument = (id: string) => this.getDocument<never>(id);
  addDocs = (documents: readonly ClientDataDocument[]) => this.database.addAll(documents, this.table);
  updateDocs = (documents: readonly ClientDataDocument[]) => this.database.updateAll(documents, this.table);
}
