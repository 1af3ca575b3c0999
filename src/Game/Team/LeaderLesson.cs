using QV.Config;

namespace QV;

/// <summary>The lesson in which a strong companion becomes the leader of the team.</summary>
public static class LeaderLesson
{
    public static bool IsActive => TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.gacha_2_leader);

    /// <summary>Frames the card of a hero who is strong enough, for as long as the player can choose it as the leader.</summary>
    public static void Frame(ItemCard card, Profile.Hero hero, bool canLead)
    {
        if (!IsActive) return;
        var isCandidate = canLead && hero.ConfigHero.RarityId == ConfigManager.Data.TutorialOverrides.TutorialLeaderSelectRarity;
        card.ShowOverlay("leader", "lessons/choice", isCandidate);
    }
}
