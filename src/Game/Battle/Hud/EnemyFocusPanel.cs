using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the name and traits of an enemy that the camera introduces.</summary>
public sealed class EnemyFocusPanel : Component, IStaticLocalizer
{
    private static readonly LocalizedString BATTLE_VIEW_ATTACK = LocalizedString.Create("BATTLE_VIEW_ATTACK", "Attack");
    private static readonly LocalizedString BATTLE_VIEW_HEALTH = LocalizedString.Create("BATTLE_VIEW_HEALTH", "Health");
    private static readonly LocalizedString BATTLE_VIEW_DEFENSE = LocalizedString.Create("BATTLE_VIEW_DEFENSE", "Defense");

    private static readonly LocalizedString ATTACK_TURNS = LocalizedString.Create("BATTLE_VIEW_ATTACK_TURNS", "Attacks in {0} turns");
    private static readonly LocalizedString ATTACK_NOW = LocalizedString.Create("BATTLE_VIEW_ATTACK_NOW", "Attacks in this turn");

    /// <summary>The number of statuses that fit.</summary>
    private const int MostStatuses = 6;

    [Set] public required Group Group { get; init; }
    [Set] public required Label EnemyName { get; init; }
    [Set] public required Label AttackLabel { get; init; }
    [Set] public required Label HealthLabel { get; init; }
    [Set] public required Label DefenseLabel { get; init; }
    [Set] public required Label Attack { get; init; }
    [Set] public required Label Health { get; init; }
    [Set] public required Label Defense { get; init; }

    /// <summary>One child for each step.</summary>
    [Set] public required SceneObject Rarity { get; init; }

    [Set] public required Label Level { get; init; }

    /// <summary>Shows when the enemy attacks.</summary>
    [Set] public required Label Turns { get; init; }

    /// <summary>Lays out a <see cref="StatusTemplate"/> for each status.</summary>
    [Set] public required SceneObject Statuses { get; init; }
    [Set] public required ObjectTemplate StatusTemplate { get; init; }

    /// <summary>Fills the panel, which stays transparent until it is faded in.</summary>
    /// <param name="statuses">The icons of the enemy's display. The newest are the last.</param>
    public void Show(BattleEnemy enemy, IReadOnlyList<SkillStatusIcon> statuses)
    {
        Level.Text = MissionTexts.LEVEL_FORMAT.Format(enemy.Level + 1);
        Turns.Text = enemy.TurnsUntilAttack > 1 ? ATTACK_TURNS.Format(enemy.TurnsUntilAttack) : $"{ATTACK_NOW}";
        foreach (var row in Statuses.Children.ToArray()) row.Destroy();
        foreach (var status in statuses.Reverse().Take(MostStatuses)) StatusTemplate.Make(Statuses).Need<EnemyStatusRow>().Setup(status);
        var hero = enemy.Enemy.ConfigHero;
        EnemyName.Text = ConfigManager.Instance.IdsAreOn ? $"enemyId:{enemy.Enemy.EnemyId}\n{hero.Display}" : $"{hero.Display}";
        (AttackLabel.Text, HealthLabel.Text, DefenseLabel.Text) = ($"{BATTLE_VIEW_ATTACK}", $"{BATTLE_VIEW_HEALTH}", $"{BATTLE_VIEW_DEFENSE}");
        Attack.Text = Util.Format("{0:N0}", enemy.WaveEnemy?.Attack ?? 0);
        Defense.Text = Util.Format("{0:N0}", enemy.WaveEnemy?.Defense ?? 0);
        Health.Text = $"{Write(enemy.CurrentHealthPoints)}/{Write(enemy.MaxHealthPoints)}";
        for (var i = 0; i < Rarity.Children.Count; i++) Rarity.Children[i].Active = i < hero.RarityId;
        Fade(0);

        string Write(double points) => ConfigManager.Data
            .GetFlyoffFormat(FlyoffFormat.NoStyle, points, AffinityID.Any, AffinityID.Any, isBlocked: false, isEvaded: false, isDefended: false)!
            .Format(points, AffinityID.Health, "");
    }

    /// <param name="amount">At 0 the panel is hidden.</param>
    public void Fade(float amount)
    {
        Group.Opacity = amount;
        Group.Object.Active = amount != 0;
    }

    protected override void OnCreated() => Fade(0);
}
