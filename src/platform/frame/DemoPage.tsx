import {Toolbar} from '../../controls/Toolbar';

/** An empty page, for whoever works on the frame around all pages. Only its address leads there. */
export default () => (
  <div className="page">
    <header>
      <Toolbar title="Demo" />
    </header>
    <main className="content" />
  </div>
);
