using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open the list of quests, and shows how many rewards wait there.</summary>
public sealed class QuestsDoor : Component, IUpdate
{
    private long _revision = -1;

    [Set] public required Label Count { get; init; }

    /// <summary>Hidden while there is nothing to claim.</summary>
    [Set] public required SceneObject Badge { get; init; }

    public void Update()
    {
        if (_revision == ProfileManager.PlayerRevision) return;
        _revision = ProfileManager.PlayerRevision;
        var count = QuestUtils.CountClaimable();
        (Badge.Active, Count.Text) = (count > 0, $"{count}");
    }

    protected override void OnCreated() => Object.Need<DarkenButton>().Setup(static _ =>
    {
        if (NavigationUtil.ModelForSceneLocation("DownloadableScene/quests") is { } model) NavigationUtil.Open(model);
    });
}
