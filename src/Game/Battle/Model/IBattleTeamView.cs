using Vantorial.Engine;

namespace QV;

/// <summary>The row of hero cards, as the tap queue needs it.</summary>
public interface IBattleTeamView
{
    /// <summary>Null for a hero without a card.</summary>
    IBattleTeamHeroView? GetTeamHeroView(BattleTeamHero hero);

    /// <summary>In the order of the row, without the mission proxy.</summary>
    IEnumerable<BattleTeamHero> GetTeamHeroKeys();
}

/// <summary>The card of a hero in battle.</summary>
public interface IBattleTeamHeroView
{
    BattleTeamHero Hero { get; }

    /// <summary>The parent for status icons of this hero, or null.</summary>
    SceneObject? StatusIconContainer => null;

    /// <summary>Whether the card shows the active skill as charged.</summary>
    bool CanTapTriggerSkill();

    /// <param name="number">From 1.</param>
    void EnqueueToTapQueue(int number);

    /// <inheritdoc cref="EnqueueToTapQueue"/>
    void SetTapQueueNumber(int number);

    void DequeueFromTapQueue();
    void AttackFromTapQueue();
    void SetupBattleCard();
}
