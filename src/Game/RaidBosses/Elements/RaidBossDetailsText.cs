using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the price and effect of attacks, or with what calling friends brings: "{battleEnergyCost}", "{rallyText}".</summary>
public sealed class RaidBossDetailsText : RaidBossDetailsElement
{
    private CardText? _text;

    public override void Setup(RaidBossObservable observable)
    {
        var boss = observable.RaidBoss;
        _text ??= new(Object.Need<Label>(), "battleEnergyCost", "powerAttackEnergyCost", "powerAttackDamageMultiplier", "bestDamageByMe", "teamName",
            "sharedByGamerDisplay", "rallyText");
        _text.Show(index => index switch
        {
            0 => boss.ComputeBattleEnergyCost(isPowerAttack: false),
            1 => boss.ComputeBattleEnergyCost(isPowerAttack: true),
            2 => boss.ConfigRaidBoss!.DerivedPowerAttackDamageMultiplier,
            3 => boss.BestDamageAsDoubleByMe,
            4 => TeamUtil.Instance.GetTeamForSituation(boss).Team.Display,
            5 => boss.SharedByGamer?.Display ?? "",
            _ => RaidBossRally.HintFor(observable),
        });
    }
}
