import {SectionPage} from '../report/SectionPage';
import {text} from '../resources/text';
import {sceneDescription, sceneGroups} from './sceneDescription';

/** What the crew found at the scene. */
export default function SceneDescriptionPage() {
  const title = text('fullChart.dispatch.SceneDescription');
  return (
    <SectionPage
      id="SceneDescriptionPage"
      title={title}
      groups={sceneGroups}
      saved="Scene description is saved"
      save={sceneDescription.do.SAVE_SCENE_DESCRIPTION_STATE}
    />
  );
}
