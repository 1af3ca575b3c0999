using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The lesson in which a strong companion becomes the leader of the team.</summary>
public static class LeaderLesson
{
    public static bool IsActive => TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.gacha_2_leader);

    /// <summary>Whether the team has the leader that the lesson asks for.</summary>
    public static bool IsFulfilledBy(Profile.Team team) =>
        ProfileManager.Player.Heroes!.GetValueOrDefault(team.HeroIds.FirstOrDefault() ?? "") is { } leader && IsStrong(leader);

    /// <summary>Shows an arrow at the back button. The caller destroys it with the screen, since the bar remains.</summary>
    public static SceneObject PointBack(NavigationBar bar)
    {
        var pointer = bar.BackButton.Object.Make("lessons/pointer");
        // From the right, since the upper bar is above the button.
        pointer.Rect.Turn = -90;
        return pointer;
    }

    /// <summary>Frames the card of a hero who is strong enough, for as long as the player can choose it as the leader.</summary>
    public static void Frame(ItemCard card, Profile.Hero hero, bool canLead)
    {
        if (IsActive) card.ShowOverlay("leader", "lessons/choice", canLead && IsStrong(hero));
    }

    private static bool IsStrong(Profile.Hero hero) => hero.ConfigHero.RarityId >= ConfigManager.Data.TutorialOverrides.TutorialLeaderSelectRarity;
}
