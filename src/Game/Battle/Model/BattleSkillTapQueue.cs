namespace QV;

/// <summary>
/// The heroes whose active skills the player has tapped, in the order in which they fire. Their cards show numbers, which
/// stay the same while earlier ones fire. Without a team view they are not shown.
/// </summary>
public sealed class BattleSkillTapQueue
{
    private readonly List<BattleTeamHero> _skillActivationList = [];

    /// <summary>The number of skills that have fired since the queue was last empty.</summary>
    private int _queueDisplayOffset;

    public bool IsEmpty => _skillActivationList.Count == 0;

    /// <inheritdoc cref="TapHero(BattleTeamHero, IBattleTeamView?)"/>
    public bool TapHero(IBattleTeamHeroView heroView, IBattleTeamView? battleTeamView) => TapHero(heroView.Hero, battleTeamView);

    /// <summary>Adds the hero to the queue if its skill is ready, or removes it.</summary>
    /// <returns>Whether it is in the queue now.</returns>
    public bool TapHero(BattleTeamHero hero, IBattleTeamView? battleTeamView)
    {
        if (_skillActivationList.Contains(hero))
        {
            RemoveHero(hero, battleTeamView);
            return false;
        }
        if (!(battleTeamView?.GetTeamHeroView(hero)?.CanTapTriggerSkill() ?? IsReady(hero))) return false;
        AddHero(hero, battleTeamView);
        return true;
    }

    public void AddHero(BattleTeamHero hero, IBattleTeamView? battleTeamView)
    {
        _skillActivationList.Add(hero);
        battleTeamView?.GetTeamHeroView(hero)?.EnqueueToTapQueue(NumberAt(_skillActivationList.Count - 1));
    }

    public void RemoveHero(BattleTeamHero hero, IBattleTeamView? battleTeamView)
    {
        if (!_skillActivationList.Remove(hero)) return;
        battleTeamView?.GetTeamHeroView(hero)?.DequeueFromTapQueue();
        if (IsEmpty) _queueDisplayOffset = 0;
        RefreshHeroViews(battleTeamView);
    }

    public void RefreshHeroViews(IBattleTeamView? battleTeamView)
    {
        foreach (var hero in battleTeamView?.GetTeamHeroKeys() ?? [])
        {
            if (battleTeamView!.GetTeamHeroView(hero) is not { } card) continue;
            card.SetupBattleCard();
            if (_skillActivationList.IndexOf(hero) is >= 0 and var position) card.SetTapQueueNumber(NumberAt(position));
        }
    }

    public BattleTeamHero? GetFrontHero() => _skillActivationList.FirstOrDefault();

    /// <summary>Marks the card of the front hero as firing. The hero leaves the queue with <see cref="RemoveFrontHero"/>.</summary>
    public void ActivateFrontHero(IBattleTeamView? battleTeamView)
    {
        if (GetFrontHero() is not { } hero) return;
        _queueDisplayOffset++;
        battleTeamView?.GetTeamHeroView(hero)?.AttackFromTapQueue();
    }

    public void RemoveFrontHero(IBattleTeamView? battleTeamView)
    {
        if (IsEmpty) return;
        _skillActivationList.RemoveAt(0);
        if (IsEmpty) _queueDisplayOffset = 0;
    }

    public void Clear(IBattleTeamView? battleTeamView)
    {
        foreach (var hero in battleTeamView?.GetTeamHeroKeys() ?? [])
            if (_skillActivationList.Contains(hero)) battleTeamView!.GetTeamHeroView(hero)?.DequeueFromTapQueue();
        _skillActivationList.Clear();
        _queueDisplayOffset = 0;
    }

    private static bool IsReady(BattleTeamHero hero) => hero.ActiveSkill is { ChargePercent: >= 1 } skill && skill == hero.GetMeteredSkill();

    private int NumberAt(int position) => position + _queueDisplayOffset + 1;
}
