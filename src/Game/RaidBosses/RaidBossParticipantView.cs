using QV.Config;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>A row for a participant in the fight against a raid boss. A press opens the player's profile.</summary>
public sealed class RaidBossParticipantView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        RAID_BOSS_BATTLES_FORMAT = LocalizedString.Create("RAID_BOSS_BATTLES_FORMAT", "{0:N0} battles"),
        RAID_BOSS_BATTLES_ONE = LocalizedString.Create("RAID_BOSS_BATTLES_ONE", "1 battle"),
        RAID_BOSS_RALLIED = LocalizedString.Create("RAID_BOSS_RALLIED", "On the way");

    [Set] public required Image Row { get; init; }

    /// <summary>The row's picture for the player.</summary>
    [Set] public required Picture OwnRow { get; init; }

    [Set] public required Label Rank { get; init; }
    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label Gamer { get; init; }
    [Set] public required Label Damage { get; init; }

    /// <summary>The number of battles, or that the player has been called.</summary>
    [Set] public required Label Battles { get; init; }

    [Set] public required DarkenButton Button { get; init; }

    /// <summary>Loads the row's template if the activity has its own. Call it before <see cref="AddRows"/>.</summary>
    public static void PrefetchAssets(Profile.RaidBoss boss, AssetLoader loader)
    {
        if (boss.RaidBossActivity?.ParticipantRowAssetId is { Length: > 0 } row)
            TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.Prefab, row)]);
    }

    /// <summary>Adds a row for each player who has fought the boss, best first, and for those who have been called.</summary>
    /// <param name="template">For activities without a template of their own.</param>
    public static void AddRows(SceneObject list, string template, RaidBossObservable boss, AssetLoader loader)
    {
        var customRow = boss.RaidBoss.RaidBossActivity?.ParticipantRowAssetId;
        var isScored = boss.RaidBoss.ConfigRaidBoss is { IsHighScoreMode: true };
        var own = ProfileManager.Player?.BasicInfo?.GamerId;
        foreach (var (index, player) in boss.Participants.Where(player => player.Battles > 0 || player.Gamer.GamerId != own)
            .OrderBy(static player => player.Battles == 0).Index())
        {
            var row = string.IsNullOrEmpty(customRow) ? list.Make(template) : loader.NeedAsset<ObjectTemplate>(customRow).Make(list);
            row.Need<RaidBossParticipantView>().Setup(player, index + 1, isScored ? player.BestTotalDamageAsDoublePerBattle : player.DamageByPlayer);
        }
    }

    /// <param name="damage">The total, or that of the best battle.</param>
    private void Setup(RBParticipant participant, int position, double damage)
    {
        var hasFought = participant.Battles > 0;
        if (participant.Gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId) Row.Picture = OwnRow;
        (Rank.Text, Gamer.Text, Damage.Text) = (hasFought ? $"{position}" : "", participant.Gamer.DisplayWithTag,
            hasFought ? Util.Format("{0:N0}", damage) : "");
        Battles.Text = !hasFought ? $"{RAID_BOSS_RALLIED}" : participant.Battles == 1 ? $"{RAID_BOSS_BATTLES_ONE}"
            : RAID_BOSS_BATTLES_FORMAT.Format(participant.Battles);
        Portrait.Show(participant.Gamer.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
        Button.Setup(_ =>
        {
            Analytics.Instance.NavigationButtonPress($"{SceneManager.Instance.CurrentScene}", SceneManager.Instance.CurrentSceneModel?.AnalyticsDetails ?? "",
                $"{Scene.PlayerProfile}", "", "", participant.Gamer.GamerId);
            SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(participant.Gamer));
        });
    }
}
