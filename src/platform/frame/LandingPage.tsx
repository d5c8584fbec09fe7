import {PageTitle} from '../../controls/PageTitle';
import {text} from '../../resources/text';
import {settings} from '../settings';
import './entry.css';

const stores = [
  {name: 'Apple Store', address: settings.APP_STORE_URL_IOS, picture: '/assets/images/iOS-AppStore.png'},
  {name: 'Google Store', address: settings.APP_STORE_URL_ANDROID, picture: '/assets/images/Google-AppStore.png'},
];

/** Stands for the whole application in browsers where it is meant to be used as an installed app only. */
export default () => (
  <main className="entry landing">
    <img className="logo" src="/assets/images/nelv-logo-white-vyn.png" alt="Nelv Logo" />
    <PageTitle>{text('landingPage.LandingPageTitle')}</PageTitle>
    <p>{text('landingPage.LandingPageSubTitle')}</p>
    <div className="buttons">
      {stores.map(({name, address, picture}) => (
        <a key={name} href={address} rel={name}>
          <img src={picture} alt={name} />
        </a>
      ))}
    </div>
    <img src="/assets/images/phone_image.png" alt="" />
  </main>
);
