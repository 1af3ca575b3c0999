using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shown for a modal that has no scene yet.</summary>
public sealed class PlaceholderModalController : ModalController<SceneModel>
{
    [Set] public required Label Title { get; init; }

    public override SceneModel DebugSceneModel() => VipInfoModalModel.CreateExclusiveModel("SAMPLE");

    /// <summary>Waits until a VIP level is claimed, since the modal would be due again otherwise.</summary>
    public override IEnumerator SetupAssetDependencies()
    {
        if (Model is VipInfoModalModel { LevelUpResponse: { } response }) yield return response;
    }

    public override IEnumerator SetupLayout()
    {
        Title.Text = Model!.Title;
        yield break;
    }
}
