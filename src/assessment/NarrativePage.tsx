import {SectionPage} from '../report/SectionPage';
import {narrative, narrativeGroups} from './narrative';

/** What the crew did and found, in its own words. */
export default function NarrativePage() {
  return (
    <SectionPage
      id="patinetNarrativePage"
      title="Narrative"
      groups={narrativeGroups}
      saved="Narrative is saved"
      save={narrative.do.SAVE_NARRATIVE}
    />
  );
}
