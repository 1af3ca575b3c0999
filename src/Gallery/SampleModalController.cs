using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A modal that shows only its title, whatever its model.</summary>
public sealed class SampleModalController : ModalController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override SceneModel DebugSceneModel() => new SamplePlaceModel(Scene.SingleInputFieldModal);

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model.Title;
        yield break;
    }
}
