using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The lesson in which a strong companion becomes the leader of the team.</summary>
public static class LeaderLesson
{
    private const string FrameName = "leader";

    public static bool IsActive => TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.gacha_2_leader);

    /// <summary>Frames the card of a hero who is strong enough, for as long as the player can choose it as the leader.</summary>
    public static void Frame(ItemCard card, Profile.Hero hero, bool canLead)
    {
        if (!IsActive || card.Overlays.Live() is not { } overlays) return;
        var isCandidate = canLead && hero.ConfigHero.RarityId == ConfigManager.Data.TutorialOverrides.TutorialLeaderSelectRarity;
        var frame = overlays.Children.FirstOrDefault(static child => child.Name == FrameName);
        if (frame is not null) frame.Active = isCandidate;
        else if (isCandidate) overlays.Make("lessons/choice").Name = FrameName;
    }
}
