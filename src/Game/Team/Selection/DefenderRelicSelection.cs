using System.Collections;

namespace QV;

/// <summary>Selects a relic for the defenders in guild wars.</summary>
public sealed class DefenderRelicSelection : RelicSelection
{
    public override string? Occupant => Player.GuildWarDefenderTeamInfo?.AsProfileRelicList.ElementAtOrDefault(Position)?.RelicId;
    public override CardFilterSpec? Filter => SortedFilter(defendersFirst: true);
    protected override RelicDetailsSceneModel.ButtonType Button => RelicDetailsSceneModel.ButtonType.DefenseEquip;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var relic = (Profile.Relic)item;
        return relic.ConfigRelic.IsGuildWarDefenderRelic
            ? (Player.GuildWarDefenderTeamInfo?.IsRelicEquipped(relic) == true ? InUse : null, relic.RelicId != Occupant)
            : ($"{LocalizedCardStrings.ATTACKERS_ONLY}", false);
    }

    public override IEnumerator Put(object item)
    {
        var defenders = DefenderLists.OfPlayer();
        TeamUtil.PutInPlace(defenders.Relics, Position, OwnedItems.IdOf(item));
        return defenders.Save();
    }
}
