using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What touches on the card do. The row decides between reading about the hero and firing its skill.</summary>
public partial class BattleTeamHeroView : IStaticLocalizer
{
    private static readonly LocalizedString BATTLE_TEAM_HERO_USE = LocalizedString.Create("BATTLE_TEAM_HERO_USE", "Use");

    public void CardClick() => Row.Live()?.ClickHero(this);

    public void CardTouchDown() => Row.Live()?.PressHero(this);

    public void CardTouchUp() => Row.Live()?.ReleaseHero(this);

    /// <summary>Puts the hero into the tap queue, or takes it out.</summary>
    public void TriggerFirstReadySkillFx()
    {
        HideUse();
        if (UserInteractionEnabled && !Hero.IsKOd && Hero.ActiveSkill is { IsReady: true }) BattleController.Instance.Live()?.HandleHeroSkillTap(this);
    }

    public bool CanShowUse() => Skillbar.Live()?.MeteredSkill is { } skill && IsCharged(skill);

    /// <summary>Says that another tap fires the skill.</summary>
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
