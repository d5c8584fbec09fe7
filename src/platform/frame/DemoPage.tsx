import {Toolbar} from '../../controls/Toolbar';

export default () => (
  <div className="page">
    <header>
      <Toolbar title="Demo" />
    </header>
    <main className="content" />
  </div>
);
