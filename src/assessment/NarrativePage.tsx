import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {narrative, narrativeGroups} from './narrative';

/** What the crew did and found, in its own words. */
export default function NarrativePage() {
  return (
    <SectionPage
      id="patinetNarrativePage"
      title={text('fullChart.patient.Narrative')}
      groups={narrativeGroups}
      saved="Narrative is saved"
      save={narrative.do.SAVE_NARRATIVE}
    />
  );
}
