/*
 * Leaves drawing and saving to the shared section page and supplies only the rows, the texts and
 * the save action.
 */
import {SectionPage} from '../report/SectionPage';
import {sceneDescription, sceneGroups} from './sceneDescription';

/** What the crew found at the scene. */
export default function SceneDescriptionPage() {
  return (
    <SectionPage
      id="SceneDescriptionPage"
      title="Scene Description"
      groups={sceneGroups}
      saved="Scene description is saved"
      save={sceneDescription.do.SAVE_SCENE_DESCRIPTION_STATE}
    />
  );
}
