import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {factorsAffectingCare, factorsGroups} from './factorsAffectingCare';

/** What delayed or hampered the call. */
export default function FactorsAffectingCarePage() {
  const title = text('fullChart.dispatch.FactorsAffectingCare');
  return (
    <SectionPage
      id="FactorsAffectingCarePage"
      title={title}
      groups={factorsGroups}
      saved="Factors affecting care are saved"
      save={factorsAffectingCare.do.SAVE_FACTORS_AFFECTING_CARE_STATE}
    />
  );
}
