import {slice} from './slice';

/** The sign-in record that the server gives; other members are kept as sent. */
export interface AuthState {
  readonly isAuthenticated?: boolean;
  readonly idToken?: Claims & {readonly claims?: Claims};
  readonly accessToken?: Claims & {readonly claims?: Claims};
}
export interface Claims {
  readonly sub?: string;
  readonly preferred_username?: string;
  readonly nameId?: string;
}
export interface ServiceListEntry {
  readonly id: string;
  readonly name: string;
  readonly userId: string;
}

export const user = slice(
  'user',
  {
    authState: null as AuthState | null,
    userId: '',
    userName: '',
    serviceId: '',
    serviceName: '',
    /** In memory only, and only while a service can still be chosen with it. */
    password: '',
    email: '',
    databaseUserName: '',
  },
  e => ({
    SET_AUTHORIZATION: e.set('authState'),
    SET_SERVICE: e.fields('serviceId', 'serviceName'),
    RESET_USER: e.reset(),
  }),
);

type User = typeof user.initial;
/** Whether nobody has signed out or in since, nor changed the service. */
export const isSameSignIn = (then: User, now: User) =>
  now.authState === then.authState && now.userName === then.userName && now.serviceId === then.serviceId;

export const login = slice('login', {loginFailed: false, authenticationJwt: null as string | null});

export const services = slice('serviceSelection', {services: [] as readonly ServiceListEntry[], isLoading: false}, e => ({
  SET_SERVICES_LIST: e.named('servicesList', 'services'),
}));
