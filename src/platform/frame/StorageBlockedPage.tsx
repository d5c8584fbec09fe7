import {PageTitle} from '../../controls/PageTitle';
import {text} from '../../resources/text';
import './entry.css';

/** Stands for the whole application where the browser lets it store nothing: a chart would be gone with the page. */
export const StorageBlockedPage = () => (
  <main className="entry">
    <div className="card">
      <PageTitle>{text('login.storageBlocked.header')}</PageTitle>
      <p>{text('login.storageBlocked.message')}</p>
      <button type="button" className="button primary" onClick={() => location.reload()}>
        {text('common.buttons.TryAgain')}
      </button>
    </div>
  </main>
);
