using System.Collections;

namespace QV;

/// <summary>Selects a relic for a team.</summary>
public class TeamRelicSelection : RelicSelection
{
    private Profile.Team Team => TeamUtil.Instance.GetTeam(TeamGroupIndex, TeamIndex);

    public override string? Occupant => Team.GetRelicAt(Position, Player.Relics ?? [])?.RelicId;
    public override CardFilterSpec? Filter => SortedFilter(defendersFirst: false);
    protected override RelicDetailsSceneModel.ButtonType Button => RelicDetailsSceneModel.ButtonType.Equip;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var (relic, isInTeam) = ((Profile.Relic)item, Team.RelicIds.Contains(OwnedItems.IdOf(item)));
        return relic.ConfigRelic.FindObstacle(Activity) is { } obstacle ? (obstacle, isInTeam) : (isInTeam ? InUse : null, relic.RelicId != Occupant);
    }

    public override IEnumerator Put(object item)
    {
        TeamUtil.Instance.PutRelic(TeamGroupIndex, TeamIndex, Position, (Profile.Relic)item);
        yield return TeamUtil.Instance.SyncServerIfNeeded();
    }
}
