using System.Collections;

namespace QV;

/// <summary>Selects a relic for the defenders in guild wars.</summary>
public sealed class DefenderRelicSelection(DefenderLists defenders) : RelicSelection
{
    public override string? Occupant => IdAt(defenders.Relics, Position);
    public override CardFilterSpec? Filter => SortedFilter(defendersFirst: true);
    protected override RelicDetailsSceneModel.ButtonType Button => RelicDetailsSceneModel.ButtonType.DefenseEquip;

    public override (string? Note, bool CanChoose) StateOf(object item)
    {
        var relic = (Profile.Relic)item;
        return relic.ConfigRelic.IsGuildWarDefenderRelic
            ? (defenders.Relics.Contains(relic.RelicId) ? InUse : null, relic.RelicId != Occupant)
            : ($"{LocalizedCardStrings.ATTACKERS_ONLY}", false);
    }

    public override IEnumerator Put(object item)
    {
        TeamUtil.PutInPlace(defenders.Relics, Position, OwnedItems.IdOf(item));
        return defenders.Save();
    }
}
