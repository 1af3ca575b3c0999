using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Says what will be here one day.</summary>
public sealed class PlaceholderSceneController : SceneController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model!.Scene.ToString();
        yield break;
    }
}

public sealed class PlaceholderModalController : ModalController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model!.Scene.ToString();
        yield break;
    }
}
