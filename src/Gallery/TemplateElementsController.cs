using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows elements for templates in the running game, with its content and its local server, so that their buttons work.
/// </summary>
public sealed class TemplateElementsController : SceneController<TemplateElementsModel>
{
    [Set] public required ScrollView List { get; init; }

    protected override ScrollView MainScrollView => List;

    public override SceneModel DebugSceneModel() => new TemplateElementsModel(Object.Scene.Name);

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var sample in Object.GetAllBelow<ElementSample>(inactiveToo: true)) sample.Prefetch(AssetLoader);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        GalleryMenu.Close(World);
        // Skips the questions for new players.
        StartupManager.Instance.LegalizedSetup();
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        foreach (var sample in Object.GetAllBelow<ElementSample>(inactiveToo: true)) sample.Show(AssetLoader);
        yield break;
    }
}
