import {client as defaultClient, type MaskOperation, type RemoteLogClient} from './client';
import {networkSanitizer} from './network';
import {loadRemoteLog, type NRemoteLog, VERSION} from './nRemoteLog';
import {createSanitizers, type Sanitizer} from './sanitizers';

/** The names under which the application holds what is a patient's, a user's or secret. */
export function createLoggingSanitizers() {
  const sanitizers = createSanitizers();
  sanitizers.anywhere.sanitizeExactMatch = ['Authorization'];
  sanitizers.anywhere.sanitizeFuzzyMatch = [
    ...['ssn', 'name', 'middle', 'phone', 'birth', 'dob', 'addr', 'zip', 'city', 'state', 'email', 'patient', 'race', 'gender'],
    ...['employer', 'auth', 'token', 'jwt', 'cadData', 'mvxUrl', 'narrative', 'oracle', 'oracleStatements', 'password', 'pcr'],
    ...['pcrDocumentContent', 'prid', 'ptid', 'sensitiveData', 'files'],
  ];
  // On the way back from the identity provider the address holds a code to sign in with.
  sanitizers.browserURL.sanitizeExactMatch = ['code'];
  return sanitizers;
}

/** Reports, replies and sign-ins hold more than their names tell, such as ages and remarks: their content stays here. */
const withoutBody = (node: Sanitizer): MaskOperation => {
  const mask = networkSanitizer(node);
  return ({body: _, ...operation}) => mask(operation);
};

export interface Settings {
  readonly appId: string;
  readonly release: string;
  readonly client?: RemoteLogClient;
}
export function start({appId, release, client = defaultClient}: Settings): NRemoteLog {
  const log = loadRemoteLog(client);
  const sanitizers = createLoggingSanitizers();
  const network = {
    requestSanitizer: withoutBody(sanitizers.networkRequest),
    responseSanitizer: withoutBody(sanitizers.networkResponse),
  };
  log.initialize({appId, sanitizers, options: {release, console: {isEnabled: false}, network}});
  log.instance.info('@nelv/remotelog-react-lib version', VERSION);
  return log;
}
