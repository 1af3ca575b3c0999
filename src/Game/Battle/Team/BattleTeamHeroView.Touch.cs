using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles touches on the card. The row decides whether they open the hero's description or fire its skill.</summary>
public partial class BattleTeamHeroView : IStaticLocalizer
{
    private static readonly LocalizedString BATTLE_TEAM_HERO_USE = LocalizedString.Create("BATTLE_TEAM_HERO_USE", "Use");

    public void CardClick() => Row.Live()?.ClickHero(this);

    public void CardTouchDown() => Row.Live()?.PressHero(this);

    public void CardTouchUp() => Row.Live()?.ReleaseHero(this);

    /// <summary>For developers: an upward swipe charges the skill.</summary>
    public void CardSwipe(SwipeDir dir)
    {
        if (dir == SwipeDir.Up) BattleController.Instance.Live()?.DebugChargeToMax(Hero);
    }

    /// <summary>Adds the hero to the tap queue, or removes it.</summary>
    public void TriggerFirstReadySkillFx()
    {
        HideUse();
        if (UserInteractionEnabled && !Hero.IsKOd && Hero.ActiveSkill is { IsReady: true })
            BattleController.Instance.Live()?.SkillTurns.HandleHeroSkillTap(this);
    }

    public bool CanShowUse() => Skillbar.Live()?.MeteredSkill is { } skill && IsSkillCharged(skill);

    /// <summary>Shows that another tap fires the skill.</summary>
    public void ShowUse()
    {
        if (!CanShowUse()) return;
        SetFadeTextObject(1);
        SetText($"{BATTLE_TEAM_HERO_USE}");
    }

    public void HideUse() => SetText("");

    public void EnableUserInteraction()
    {
        UserInteractionEnabled = true;
        SetText("");
    }

    public void DisableUserInteraction() => UserInteractionEnabled = false;
}
