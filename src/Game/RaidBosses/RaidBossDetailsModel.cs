namespace QV;

public sealed class RaidBossDetailsModel : SceneModel
{
    public required RaidBossObservable RaidBossInstance { get; init; }

    public override Scene Scene => Scene.RaidBossDetails;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
}
