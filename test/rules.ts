import type {ApplicationRule} from '../src/fieldrules/rules';

/** A rule of the service about one field of the vitals page. */
export const rule = (
  id: string,
  script: string,
  more: Partial<ApplicationRule> = {},
  setter = 'vitals/SET_HEART_RATE',
): ApplicationRule => ({
  id,
  name: id,
  priority: 2,
  description: '',
  script,
  sourceType: 'xsd',
  errorType: 'Error',
  dataPoints: [{dataModelPath: '', label: setter, parentLabel: 'Vitals', navRoute: '/tabs/vitals', reduxAction: setter}],
  ...more,
});
