import {randomUUID} from 'node:crypto';
import {readdirSync, readFileSync, statSync} from 'node:fs';
import type {IncomingMessage, ServerResponse} from 'node:http';
import {createRequire} from 'node:module';
import {text} from 'node:stream/consumers';
import type {Connect, Plugin} from 'vite';
import {ENTRY_KINDS, type EntryKind} from '../src/reference/entryKinds.ts';

/** What a call meets: an error reply, the page of a foreign network, silence, a lost connection, one lost when the work was done. */
type Fault = 'refuse' | 'html' | 'hang' | 'disappear' | 'cut';
/** A call's payload as the client sent it. */
type Body = Record<string, unknown>;
/**
 * The chart arrives as JSON text and is held parsed, with prid as a string and serviceId as a
 * number, whatever the client sent.
 */
interface Upload {
  readonly prid: string;
  readonly serviceId: number;
  readonly pcr: Record<string, unknown>;
}
interface User {
  readonly userId: string;
  readonly username: string;
  readonly password: string;
  readonly userType: string;
  readonly email: string;
  readonly services: readonly {readonly id: string; readonly name: string; readonly userId: string}[];
}
interface Endpoint {
  /** Sign-in calls need none. */
  readonly token?: false;
  /**
   * A successful reply carries a new token in its header; earlier tokens keep working, since
   * nothing takes them out.
   */
  readonly renews?: true;
  /**
   * What it returns becomes `data` of the envelope; a thrown Refusal becomes an error reply, any
   * other error goes to `next`.
   */
  readonly reply: (service: DemoService, body: Body) => unknown;
}

/**
 * An expected failure with the HTTP status to answer. envelope() turns this class alone into a
 * message for the client.
 */
class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message);
  }
}

/**
 * Resolved against this module, so the working directory doesn't matter.
 */
const file = (name: string) => new URL(name, import.meta.url);
const read = (name: string) => JSON.parse(readFileSync(file(name), 'utf8'));
/**
 * A body without its list counts as a client that holds nothing, and no reply has to check for it.
 */
const rows = (value: unknown) => (Array.isArray(value) ? (value as Body[]) : []);

/** A changed file is a new version of its document. */
const versionOf = (name: string) => statSync(file(name)).mtime.toISOString();
type UploadRule = typeof import('./uploadRules.cjs')['rules'][number];
/** A rule about entries as one for each of their kinds. */
function ofKinds({kinds, ...rule}: UploadRule): readonly (Omit<UploadRule, 'kinds'> & {readonly list?: string})[] {
  // A rule without kinds passes unchanged and gets no list, so its check can't use `entries`.
  if (!kinds) return [rule];
  const chosen = ENTRY_KINDS.filter(({type}) => kinds === 'every' || kinds.includes(type));
  return chosen.map(({type, slice, prefix = slice, list, route, chooser, inRules}: EntryKind) => {
    // A point that has a route, such as On Scene Time, is complete and stays. For the others the
    // kind supplies the rest: `time` becomes `patient.<list>.time` and `SET_TIME` becomes
    // `<prefix>/SET_TIME`.
    const dataPoints = rule.dataPoints.map(point =>
      point.navRoute
        ? point
        : {
            label: point.label,
            parentLabel: inRules?.label ?? chooser?.[1] ?? type,
            navRoute: route,
            dataModelPath: `patient.${list}.${point.dataModelPath}`,
            reduxAction: `${prefix}/${point.reduxAction}`,
          },
    );
    return {...rule, id: `demo_${prefix}/${rule.id}`, dataPoints, list};
  });
}
/** Each rule is a script of its own, in which the tools that it needs stand before its check. */
function readRules() {
  const {tools, rules}: typeof import('./uploadRules.cjs') = createRequire(import.meta.url)('./uploadRules.cjs');
  // Goes from the last tool to the first and puts a tool in front when the text so far names it.
  // As a tool uses only those above it, one pass finds indirect needs too: inOrder brings
  // callTime, that brings moment, and that wholeDate and wholeTime. The match is by substring, so
  // needsMoment also brings needs, which does no harm.
  const withTools = (check: string) => tools.reduceRight((text, tool) => (text.includes(tool.name) ? `${tool}\n${text}` : text), check);
  // A function can't go into JSON, so the check travels as script text, which expects RulesUtils
  // and store where it runs. A rule's own id follows the default one and wins; 'First name is
  // required' has none and becomes `demo_patientDemographics/SET_FIRST_NAME`.
  const documented = rules.flatMap(ofKinds).map(({check, list, ...rule}) => ({
    id: `demo_${rule.dataPoints[0]?.reduxAction}`,
    ...rule,
    sourceType: 'XSD',
    script: withTools(
      `return report => (${check})(report, {number: RulesUtils.number, state: store.getState(), entries: report.patient?.${list}});`,
    ),
  }));
  return {
    id: 'validation_application',
    docData: JSON.stringify({rules: documented}),
    contentType: 'RULES',
    contentDataType: 'JSON',
    createDateTime: versionOf('uploadRules.cjs'),
  };
}
const readClientData = () =>
  readdirSync(file('client-data/')).map(name => {
    // The id comes from the file name and the version from the file's time, so saving an edit is
    // enough to have it fetched again.
    const {contentType, contentDataType, entity} = read(`client-data/${name}`);
    const docData = JSON.stringify({entity});
    return {id: name.replace('.json', ''), docData, contentType, contentDataType, createDateTime: versionOf(`client-data/${name}`)};
  });
const readGlobalData = () =>
  readdirSync(file('global-data/')).map(name => {
    // Here id and version stand in the file itself: an edit reaches a client that holds the
    // document only when lastUpdatedTime changes too.
    const {id, docGroup, lastUpdatedTime, entity} = read(`global-data/${name}`);
    const docData = JSON.stringify({entity});
    return {id, docGroup, docData, lastUpdatedTime, dataSize: docData.length};
  });
/** The samples tell of calls on 2 November 2026 and the day before; they always happened just now. */
function readSamples() {
  // The Swedish locale writes a local date as 2026-11-02, which splits into year, month and day.
  const dayBefore = (days: number) =>
    new Date(Date.now() - days * 86_400_000).toLocaleDateString('sv').split('-') as [string, string, string];
  const moved = [
    ['02', dayBefore(0)],
    ['01', dayBefore(1)],
  ] as const;
  // Works on the raw text, so dates inside longer strings move too. On 5 March 2027, 11/02/2026
  // becomes 03/05/2027, 11/02/26 becomes 03/05/27 and 2026-11-02 becomes 2027-03-05.
  const dated = moved.reduce(
    (samples, [then, [year, month, day]]) =>
      samples
        .replaceAll(`11/${then}/2026`, `${month}/${day}/${year}`)
        .replaceAll(`11/${then}/26`, `${month}/${day}/${year.slice(2)}`)
        .replaceAll(`2026-11-${then}`, `${year}-${month}-${day}`),
    readFileSync(file('samples.json'), 'utf8'),
  );
  return JSON.parse(dated);
}

/** What the monitors sent at 08:31:12 has always come in some minutes ago, across midnight too. */
function readMonitor() {
  // The distance from the sample's moment to five minutes ago. At 00:02:00 the sample's 08:31:12
  // becomes 23:57:00 of the day before.
  const moved = Date.now() - 5 * 60_000 - Date.parse('2026-11-02T08:31:12');
  // Moves date and time together, so the gaps between samples stay: what came a minute before
  // 08:31:12 is now six minutes old.
  const shift = (text: string) => {
    const [date = '', time = ''] = new Date(Date.parse(text) + moved).toLocaleString('sv').split(' ');
    const [year, month, day] = date.split('-');
    return {date, time, full: `${month}/${day}/${year}`};
  };
  // The samples are parsed, cut down to the monitor part and parsed again, so that the second pass
  // can rewrite each value on its way.
  return JSON.parse(JSON.stringify(JSON.parse(readFileSync(file('samples.json'), 'utf8')).monitor), (_, value) => {
    // A reviver meets inner values before the object around them, so dateTime has already moved
    // here; the date and time beside it are derived from it and agree.
    if (value && typeof value === 'object' && 'dateTime' in value) {
      const [date, time] = value.dateTime.split('T');
      const [year, month, day] = date.split('-');
      return {...value, date: `${month}/${day}/${year.slice(2)}`, time};
    }
    if (typeof value !== 'string') return value;
    if (/^\d{4}-\d\d-\d\dT/.test(value)) return `${shift(value).date}T${shift(value).time}`;
    if (/^\d\d\/\d\d\/\d{4} /.test(value)) return `${shift(value).full} ${shift(value).time}`;
    // The name of a strip tells when it was printed.
    return value.replace(/ (\d\d:\d\d)$/, (_, time) => ` ${shift(`2026-11-02T${time}`).time.slice(0, 5)}`);
  });
}

/** What stands for sites outside. */
const PAGES: Readonly<Record<string, string>> = {
  '/morvix-VYN/Content/Morvix%20VYN/Overview.htm': 'help.html',
  '/maps/dir/': 'map.html',
};

/** Everything the application asks its server for. */
const ENDPOINTS: Readonly<Record<string, Endpoint>> = {
  '/api/DatabaseAmb/get-user-type': {
    token: false,
    // An unknown name gets 'oracle' and no error; a wrong name is refused at login.
    reply: ({users}, {username}) => ({
      userType: users.find(user => user.username === String(username).toLowerCase())?.userType ?? 'oracle',
    }),
  },
  '/api/Login/login': {
    token: false,
    // The fields are picked by name, which keeps the password out of the reply.
    reply: (service, body) => {
      const {userId, username, email, services} = service.checkedUser(body);
      return {user: {userId, username, email}, services, endOfSupport: service.endOfSupport};
    },
  },
  '/Authentication': {
    token: false,
    renews: true,
    reply: (service, body) => {
      const {userId, username, services} = service.checkedUser(body);
      // The user's service ids are strings and the comparison is strict, so the client has to send
      // a number: 12 matches '12', but a sent '12' is refused.
      if (!services.some(({id}) => Number(id) === body.serviceId)) throw new Refusal(403, 'You have no access to this service.');
      const idToken = {sub: username, preferred_username: username};
      return {authState: {isAuthenticated: true, idToken, accessToken: {sub: username, nameId: userId}}};
    },
  },
  '/api/ClientData/retrieve': {
    reply: ({clientData}, body) => {
      // Sends what the client lacks or holds in another version; an id it didn't name gives
      // undefined, which equals no version.
      const held = new Map(rows(body.clientData).map(({id, createDateTime}) => [id, createDateTime]));
      return clientData.filter(({id, createDateTime}) => held.get(id) !== createDateTime);
    },
  },
  '/api/GlobalData/retrievePagination': {
    reply: ({globalData}, body) => {
      const held = new Map(rows(body.globalData).map(({id, lastUpdatedTime}) => [id, lastUpdatedTime]));
      // The same comparison, but it gives ids alone, one document to a page; the client fetches
      // the contents through the retrieve call.
      return globalData.filter(({id, lastUpdatedTime}) => held.get(id) !== lastUpdatedTime).map(({id}) => ({docIds: [id]}));
    },
  },
  '/api/GlobalData/retrieve': {
    reply: ({globalData}, body) => globalData.filter(({id}) => rows(body.globalData).some(wanted => wanted.id === id)),
  },
  '/api/DatabaseAmb/prid': {renews: true, reply: service => ({prid: service.nextPrid()})},
  '/api/DataMapping/pcr-to-oracle': {
    renews: true,
    reply: (service, {prid, serviceId, pcrContent}) => {
      // Checked before anything is stored, so a refused chart leaves no upload behind.
      if (!prid || typeof pcrContent !== 'string') throw new Refusal(400, 'The chart is incomplete.');
      service.uploads.push({prid: String(prid), serviceId: Number(serviceId), pcr: JSON.parse(pcrContent)});
      return {prid: Number(prid)};
    },
  },
  '/api/Cad/retrieve': {
    renews: true,
    reply: (_, {filters}) => {
      const {cadRecords, ...reply} = readSamples().cad;
      const unit = rows(filters).find(({name}) => name === 'UnitId')?.value;
      // Without a UnitId filter all records pass. With one, a record needs a UNIT whose id is
      // strictly equal, so its type counts too.
      const isWanted = ({cadData}: {cadData: {id: string; value: {id: number}}[]}) =>
        unit === undefined || cadData.some(({id, value}) => id === 'UNIT' && value.id === unit);
      return {...reply, cadRecords: cadRecords.filter(isWanted)};
    },
  },
  '/api/CityStateLookup': {renews: true, reply: (_, {zipCode}) => readSamples().cityStateLookup[String(zipCode)] ?? {}},
  '/api/PatientSearch/search': {
    reply: (_, {filters}) => {
      // Each filter is the beginning of a value, in any case: last name 'sm' finds 'Smith, Anna'.
      // A field that isn't sent doesn't narrow the search.
      const wanted = Object.fromEntries(rows(filters).map(({id, value}) => [id, String(value ?? '').toLowerCase()]));
      const found = readSamples().patientSearch.searchResults.filter(
        ({name, dob, last4Ssn}: Record<'name' | 'dob' | 'last4Ssn', string>) => {
          const [lastName = '', firstName = ''] = name.toLowerCase().split(', ');
          const has = {lastName, firstName, dob, ssn: last4Ssn};
          return Object.entries(has).every(([id, value]) => value.startsWith(wanted[id] ?? ''));
        },
      );
      return {searchResults: found, totalAvailableResults: found.length, totalSearchResults: found.length};
    },
  },
  '/api/PatientSearch/retrieve': {reply: (_, {ptid}) => readSamples().patientRecords[String(ptid)]},
  '/api/NelvSupportTicket/create': {
    reply: (service, ticket) => {
      service.tickets.push(ticket);
      return {ticketId: randomUUID().slice(0, 8)};
    },
  },
  '/api/Daxoran/power-on-times': {
    reply: (_, {monitor, fromHours}) => {
      // Without hours, or with 0, the limit is 1970 and all times pass; 24 keeps the last day. The
      // samples are moved before this filter, so they count as recent.
      const since = fromHours ? Date.now() - Number(fromHours) * 3_600_000 : 0;
      const isWanted = ({monitorSerial, powerOn, dateReceived}: Record<'monitorSerial' | 'powerOn' | 'dateReceived', string>) =>
        (!monitor || monitorSerial === monitor) && Date.parse(dateReceived || powerOn) >= since;
      return {powerOnTimes: readMonitor().powerOnTimes.powerOnTimes.filter(isWanted)};
    },
  },
  '/api/Daxoran/events-and-reports': {reply: (_, {powerOnTimeId}) => readMonitor().eventsAndReports[String(powerOnTimeId)]},
  '/api/Daxoran/report-image': {reply: (_, {reportId}) => readMonitor().reportImages[String(reportId)]},
};

/** The service that the application signs in to, with made-up people, places and reports. Nothing outlives the process. */
export class DemoService {
  readonly users: readonly User[];
  readonly endOfSupport: {readonly endOfSupportSet: boolean; readonly endOfSupportMessage: string};
  /**
   * Read once for each service object, unlike the samples, which are read anew at each call that
   * uses them.
   */
  readonly clientData = [...readClientData(), readRules()];
  readonly globalData = readGlobalData();
  /**
   * In order of arrival; sending the same prid twice leaves two entries.
   */
  readonly uploads: Upload[] = [];
  /** As they were sent, with their files. */
  readonly tickets: Body[] = [];
  /** By path; '*' stands for every call. */
  readonly faults = new Map<string, Fault>();
  /**
   * Held with the word Bearer in front, to compare with the whole authorization header.
   */
  private readonly tokens = new Set<string>();
  /**
   * Raised before use, so the first report gets 500001.
   */
  private lastPrid = 500_000;

  constructor() {
    const {users, endOfSupport} = read('users.json');
    this.users = users;
    this.endOfSupport = endOfSupport;
  }
  nextPrid() {
    return ++this.lastPrid;
  }
  checkedUser({username, password}: Body) {
    // Only the typed name is put in lower case, so names in users.json have to be lower case
    // already.
    const user = this.users.find(known => known.username === String(username).toLowerCase());
    if (user && user.password === password) return user;
    throw new Refusal(401, 'Your username or password were incorrect, please try again');
  }

  /**
   * An arrow function in a field, because it is handed over without its object and still needs
   * `this`.
   */
  readonly handle = (request: IncomingMessage, response: ServerResponse, next: Connect.NextFunction) => {
    const path = request.url?.split('?')[0] ?? '';
    const endpoint = ENDPOINTS[path];
    // A fault set for the path goes before the one for every call. A failure in the answer reaches
    // `next` instead of being an unhandled rejection.
    if (endpoint) this.answer(request, response, endpoint, this.faults.get(path) ?? this.faults.get('*')).catch(next);
    else if (PAGES[path]) response.setHeader('content-type', 'text/html').end(readFileSync(file(PAGES[path])));
    else next();
  };

  private async answer(request: IncomingMessage, response: ServerResponse, endpoint: Endpoint, fault?: Fault) {
    const sent = await text(request);
    // The response is never ended, so the client waits until it gives up itself.
    if (fault === 'hang') return;
    if (fault === 'disappear') return void request.socket.destroy();
    if (fault === 'html') return void response.setHeader('content-type', 'text/html').end('<h1>Welcome to our network</h1>');
    // The faults above strike with or without a token; 'refuse' and 'cut' come later, so a call
    // without a valid token gets 401 instead.
    if (endpoint.token !== false && !this.tokens.has(request.headers.authorization ?? ''))
      return void response.writeHead(401, {'www-authenticate': 'Bearer'}).end();
    const envelope = this.envelope(endpoint, sent ? JSON.parse(sent).body : {}, fault);
    // The reply has already done its work: a cut upload is stored although the client hears
    // nothing, which lets a client's second try be tested.
    if (fault === 'cut') return void request.socket.destroy();
    // A refused sign-in gets no token. The header has to be exposed, or a page from another origin
    // couldn't read it.
    if (endpoint.renews && envelope.status === 200) {
      const token = randomUUID();
      this.tokens.add(`Bearer ${token}`);
      response.setHeader('authentication', token).setHeader('access-control-expose-headers', 'authentication');
    }
    response.writeHead(envelope.status, {'content-type': 'application/json'}).end(JSON.stringify(envelope));
  }

  private envelope(endpoint: Endpoint, body: Body, fault?: Fault) {
    try {
      // Thrown before the reply runs, so unlike 'cut' this fault leaves nothing stored.
      if (fault === 'refuse') throw new Refusal(400, 'The service refuses this call.');
      return {status: 200, data: endpoint.reply(this, body)};
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const {status, message} = error;
      return {status, messages: [{status, message, display: [{id: 2, name: 'Toastr'}]}]};
    }
  }
}

/** What the pages of a build may load; a server that hosts them should send it too. */
export const PAGE_POLICY = {
  'content-security-policy': "script-src 'self' 'wasm-unsafe-eval'; style-src 'self'; object-src 'none'; base-uri 'none'",
};

/** Answers the application's calls on the server that shows its pages, in development and after a build. */
export function demoService(service?: DemoService): Plugin {
  // A caller that passes its own service can set faults and look at uploads. The result is void on
  // purpose: Vite would take a returned function as a hook to run after its own middlewares.
  const serve = (server: {middlewares: Connect.Server}) => void server.middlewares.use((service ?? new DemoService()).handle);
  return {name: 'demo-service', configureServer: serve, configurePreviewServer: serve};
}
