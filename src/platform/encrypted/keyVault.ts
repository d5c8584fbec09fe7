import {Logger} from '../logger';

/** Named values in the device's secure storage. */
export interface Vault {
  readonly open: (name: string) => Promise<void>;
  readonly get: (name: string) => Promise<string | null>;
  readonly set: (name: string, value: string) => Promise<void>;
  readonly clear: () => Promise<void>;
}

const VAULT = 'io.nelv.vyn.keys';
const databaseKeyGenerator = {get: () => crypto.randomUUID()};

/** The keys of the encrypted databases, each under its database's name. */
export class KeyVaultService {
  private initializing: Promise<void> | undefined;
  private readonly asked = new Map<string, Promise<string | undefined>>();
  constructor(private readonly vault: Vault) {}

  initialize(): Promise<void> {
    this.initializing ??= this.vault.open(VAULT).catch(error => {
      Logger.errorObj('KeyVaultService: The vault failed to initialise', error);
      Logger.log(Logger.LINE);
      throw error;
    });
    return this.initializing;
  }
  /** The key of a database, a new one only while the database doesn't exist. None: the vault has lost it, and nobody can read the database again. */
  get(name: string, exists: () => Promise<boolean>): Promise<string | undefined> {
    const asked = this.asked.get(name) ?? this.find(name, exists).finally(() => this.asked.delete(name));
    this.asked.set(name, asked);
    return asked;
  }
  private async find(name: string, exists: () => Promise<boolean>): Promise<string | undefined> {
    await this.initialize();
    Logger.info(`KeyVaultService: Attempting to get a value from the vault for key: ${name}`);
    const stored = await this.vault.get(name);
    if (stored) {
      Logger.info(`KeyVaultService: Already had value in the vault for key: ${name}`);
      return stored;
    }
    if (await exists()) {
      Logger.error(`KeyVaultService: The vault has lost the key of the database ${name}`);
      return undefined;
    }
    const created = databaseKeyGenerator.get();
    await this.set(name, created);
    Logger.info(`KeyVaultService: Stored a new key for: ${name}`);
    return created;
  }
  async set(name: string, value: string): Promise<void> {
    await this.initialize();
    await this.vault.set(name, value);
  }
  /** For who gives a device away: nobody can read its reports afterwards. */
  async clear(): Promise<void> {
    await this.initialize();
    await this.vault.clear();
  }
}
