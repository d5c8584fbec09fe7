import {ServiceDatabase} from '../platform/database';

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
export class ClientDataService {
  private readonly database: ServiceDatabase;
  private readonly table: string;
  constructor(serviceId: string) {
    this.database = new ServiceDatabase(serviceId);
    this.table = this.database.clientData.name;
  }
  getAllDoc = () => this.database.getAll<ClientDataDocument>(this.table);
  getDocument = <Row>(id: string) => this.database.get<ClientDataDocument<Row>>(id, this.table);
  getRulesDocument = (id: string) => this.getDocument<never>(id);
  createDocument = (document: ClientDataDocument) => this.database.addWithKey(document, this.table, document.id);
  updateDocument = (document: Partial<ClientDataDocument> & {readonly id: string}) =>
    this.database.update(document.id, document, this.table);
  createOrUpdateDocument = (document: ClientDataDocument) => this.database.createOrUpdate(document.id, document, this.table);
  addDocs = (documents: readonly ClientDataDocument[]) => this.database.addAll(documents, this.table);
  removeDoc = (id: string) => this.database.remove(id, this.table);
  isEmpty = async () => (await this.database.getCount(this.table)) === 0;
}
