import '../../src/app.css';
import {type ReactNode, useState} from 'react';
import {createRoot} from 'react-dom/client';
import {NumberPad} from '../../src/controls/NumberPad';
import {TextInput} from '../../src/controls/TextInput';

/** Holds one value, as the store does for a page. */
function Held({start = '', children}: {start?: string; children: (value: string, onChange: (value: string) => void) => ReactNode}) {
  const [value, setValue] = useState(start);
  return children(value, setValue);
}

const Gallery = () => (
  <div className="page">
    <header className="title-bar">
      <span>Typed values</span>
    </header>
    <main className="content">
      <section className="section">
        <h2 className="section-title">Number pad</h2>
        <div className="field-grid">
          <Held>{(value, onChange) => <NumberPad label="Systolic BP" testId="systolic" {...{value, onChange}} />}</Held>
          <Held start="9">
            {(value, onChange) => <NumberPad label="Diastolic BP" testId="diastolic" extraKeys="P" {...{value, onChange}} />}
          </Held>
          <Held start="98.4">
            {(value, onChange) => <NumberPad label="Temperature" testId="temperature" extraKeys=".-" {...{value, onChange}} />}
          </Held>
          <Held start="912">
            {(value, onChange) => <NumberPad label="SPO2" error="Must be <= 100" testId="spo2" {...{value, onChange}} />}
          </Held>
          <NumberPad label="Heart Rate" value="112" onChange={() => {}} disabled />
        </div>
      </section>
      <section className="section">
        <h2 className="section-title">Text</h2>
        <div className="field-grid">
          <Held start="Eleanor">{(value, onChange) => <TextInput label="First Name" testId="first" {...{value, onChange}} />}</Held>
          <Held>{(value, onChange) => <NumberPad label="Last of the page" testId="last" {...{value, onChange}} />}</Held>
        </div>
      </section>
    </main>
    <nav className="tab-bar">
      <a href="#chart">Chart</a>
    </nav>
  </div>
);

const root = document.getElementById('root');
if (root) createRoot(root).render(<Gallery />);
