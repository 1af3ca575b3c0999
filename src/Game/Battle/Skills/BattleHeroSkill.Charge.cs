using QV.Config;

namespace QV;

public sealed partial class BattleHeroSkill
{
    private double _currentCharge, _chargeIncrease;

    /// <summary>From 0 to 1.</summary>
    public double CurrentCharge => AnonymousCharge ? 1 : _currentCharge;

    public float ChargePercent => (float)Math.Clamp(CurrentCharge, 0, 1);

    /// <summary>The charge since the end of the last turn.</summary>
    public double ChargeIncrease => AnonymousCharge ? 0 : _chargeIncrease;

    public bool IsReset => !AnonymousCharge && _currentCharge == 0;

    /// <summary>Whether a tap fires the skill.</summary>
    public bool IsReady => !Owner.IsKOd && CanTrigger(Battle, new(SkillTriggerType.HeroTap, Formulas));

    /// <summary>Matches charge the skills of their affinity. Relics, scrolls and the mission have none.</summary>
    /// <returns>Whether the charge has changed, as for the methods below.</returns>
    public bool Charge(MatchGroup match)
    {
        if (Owner.IsProxy || !TakesCharge(match.Affinity)) return false;
        ChangeCharge(CurrentCharge + Owner.ChargePerGem * match.MatchLength, gemStatus: false, match.Gems, damage: 0);
        AddGemCount(match.MatchLength);
        return true;
    }

    /// <summary>Charges the skill by the status of a gem.</summary>
    public bool Charge(BoardGem gem, double percent)
    {
        if (!TakesCharge(gem.BaseAffinity)) return false;
        ChangeCharge(CurrentCharge + percent, gemStatus: true, [gem], damage: 0);
        return true;
    }

    public bool ChargeOnDamage(Battle battle, BattleEnemy? damager)
    {
        if (AnonymousCharge || _currentCharge >= 1 || Owner.ChargePerDamage is not (> 0 and var gain)) return false;
        ChangeCharge(CurrentCharge + gain, gemStatus: false, gems: null, gain);
        return true;
    }

    /// <summary>Returns whether the skill counts as charged in views, without any change.</summary>
    public bool ChargeToMax() => true;

    public void SetCharge(double percent) => ChangeCharge(Math.Max(0, percent), gemStatus: false, gems: null, damage: 0);

    /// <param name="percent">The percentage of the charge to remove.</param>
    public bool Discharge(float percent)
    {
        if (!AnonymousCharge && _currentCharge <= 0) return false;
        Battle?.POWPlayerSkillDischarge(this);
        _currentCharge = CurrentCharge * (1 - percent);
        return true;
    }

    private bool TakesCharge(AffinityID affinity) =>
        !AnonymousCharge && _currentCharge < 1 && affinity == (Skill.ChargeAffinityId == AffinityID.Any ? Owner.AffinityId : Skill.ChargeAffinityId);

    private void ChangeCharge(double charge, bool gemStatus, List<BoardGem>? gems, double damage)
    {
        var previousCharge = CurrentCharge;
        _currentCharge = Math.Min(1, charge);
        _chargeIncrease = AnonymousCharge ? 0 : _chargeIncrease + _currentCharge - previousCharge;
        Battle?.POWPlayerSkillCharge(this, previousCharge, CurrentCharge, gemStatus, gems, damage);
    }
}
