using QV.Config;

namespace QV;

/// <summary>The activity of raid bosses.</summary>
public sealed class RaidBossActivityView() : ActivityView<RaidBossActivity>("raidbossactivity")
{
    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_RAID_CLOSED;
    protected override string IdOf(RaidBossActivity model) => model.RaidBossActivityId;
    protected override string DisplayOf(RaidBossActivity model) => $"{model.Display}";
    protected override Gate2? GateOf(RaidBossActivity model) => model.Gate2;

    protected override IEnumerable<ViewSymbol> OwnSymbols(RaidBossActivity? model, ActivityState? state) =>
    [
        Count("battle.cost", model?.BattleEnergyCost ?? 0),
        Count("battle.powercost", model?.PowerAttackEnergyCost ?? 0),
        Count("battle.powermultiplier", (int)Math.Round(model?.PowerAttackDamageMultiplier ?? 0, MidpointRounding.AwayFromZero)),
        new(TemplateSymbolType.SceneLocation, "raidbossactivity.info.scenelocation", model?.InfoSceneLocation ?? ""),
        Flag("info.visible", !string.IsNullOrEmpty(model?.InfoSceneLocation)),
    ];
}
