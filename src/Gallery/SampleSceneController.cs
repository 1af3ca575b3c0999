using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A screen that shows only its title, whatever its model.</summary>
public sealed class SampleSceneController : SceneController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override SceneModel DebugSceneModel() => new SamplePlaceModel(Scene.MainMenu);

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model.Title;
        if (Model.ChromeLayout.HasFlag(ChromeLayout.NavigationBar)) SetupNavigationBar();
        yield break;
    }
}
