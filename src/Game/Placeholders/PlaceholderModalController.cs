using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shown for a modal that has no scene yet.</summary>
public sealed class PlaceholderModalController : ModalController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override SceneModel DebugSceneModel() => new NamedPlaceModel(Scene.__DEPRECATED__FriendAddModal);

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model!.Title;
        yield break;
    }
}
