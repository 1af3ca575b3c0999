using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The buttons that attack a raid boss, and that call friends. Bosses and activities can have a row of their own.</summary>
public sealed class RaidBossBattleRow : Component, IStaticLocalizer
{
    private static readonly LocalizedString RAID_BOSS_POWER_ATTACK = LocalizedString.Create("RAID_BOSS_POWER_ATTACK_FORMAT", "{0:0.#}x damage and health");

    [Set] public required DarkenButton AttackButton { get; init; }
    [Set] public required Label AttackCost { get; init; }
    [Set] public required DarkenButton PowerAttackButton { get; init; }
    [Set] public required Label PowerAttackCost { get; init; }

    /// <summary>How much more damage a power attack does.</summary>
    [Set] public required Label PowerAttackText { get; init; }

    /// <summary>What attacks cost.</summary>
    [Set] public required List<AsyncImage> EnergyImages { get; init; }

    [Set] public required Label RallyText { get; init; }
    [Set] public required DarkenButton RallyButton { get; init; }

    /// <summary>Takes the place of the button before the first attack: whether to call friends with it.</summary>
    [Set] public required ButtonCheckbox RallyCheckbox { get; init; }

    public bool CanAttack
    {
        set => AttackButton.Disabled = PowerAttackButton.Disabled = !value;
    }

    public void Setup(Config.RaidBoss boss)
    {
        foreach (var image in EnergyImages) image.Setup(boss.DerivedAttackCurrency?.Asset);
        (AttackCost.Text, PowerAttackCost.Text) = ($"{boss.DerivedNormalAttackCost}", $"{boss.DerivedPowerAttackCost}");
        PowerAttackText.Text = RAID_BOSS_POWER_ATTACK.Format(boss.DerivedPowerAttackDamageMultiplier);
    }

    /// <summary>Friends can be called with the first attack, or at any time after it.</summary>
    public void ShowRally(RaidBossObservable observed)
    {
        var boss = observed.RaidBoss;
        var isFirst = !boss.AttackedByMe && boss.IsShareable;
        RallyText.Text = RaidBossRally.HintFor(observed);
        (RallyCheckbox.Object.Parent!.Active, RallyButton.Object.Active) = (isFirst, !isFirst);
        RallyButton.Disabled = !boss.IsShareable;
    }
}
