import {useValue} from '../platform/useApp';

/** The generator comes only to who presses a button. */
const print = async (name: 'generateRules' | 'rulesSql') => {
  const generator = await import('./ruleGenerator');
  console.log(generator[name]());
};

/** For developers: the checks of the fields as rules of a service, on the device's console. */
export function RuleTools() {
  const offered = useValue(state => state.rules.generateRulesFlag);
  return (
    offered && (
      <div className="buttons">
        <button type="button" className="button" onClick={() => void print('generateRules')}>
          Generate Rules
        </button>
        <button type="button" className="button" onClick={() => void print('rulesSql')}>
          Generate SQL
        </button>
      </div>
    )
  );
}
