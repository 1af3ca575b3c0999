using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>The end of the fight against a raid boss on its stage: the winners around it, or the boss alone.</summary>
public sealed class RaidBossFinish : Component, IStaticLocalizer
{
    private const int Helpers = 2;

    private static readonly LocalizedString
        RAID_BOSS_LAST_BATTLE_FORMAT = LocalizedString.Create("RAID_BOSS_LAST_BATTLE_FORMAT", "This battle: {0:N0} damage, {1:N0} {2}"),
        RAID_BOSS_GUILD_SCORE_FORMAT = LocalizedString.Create("RAID_BOSS_GUILD_SCORE_FORMAT", "Your guild: {0:N0}"),
        RAID_BOSS_GUILD_BEST_FORMAT = LocalizedString.Create("RAID_BOSS_GUILD_BEST_FORMAT", "{0}, best ever: {1:N0}");

    [Set] public required StageWindow Stage { get; init; }

    /// <summary>Covers the stage if the fight was lost.</summary>
    [Set] public required SceneObject Shade { get; init; }

    [Set] public required AsyncSkeleton Look { get; init; }

    /// <summary>The player's leader, who stands on the boss, and those who have helped.</summary>
    [Set] public required AsyncSkeleton Winner { get; init; }
    [Set] public required List<AsyncSkeleton> Others { get; init; }

    [Set] public required Image Ribbon { get; init; }
    [Set] public required Picture LostRibbon { get; init; }
    [Set] public required Label RibbonText { get; init; }

    /// <summary>The improvement since the last battle, for bosses in high-score mode.</summary>
    [Set] public required Label ScoreText { get; init; }

    /// <summary>The result of the last battle, which may be worse than the best score on the ribbon.</summary>
    [Set] public required Label BattleText { get; init; }

    /// <param name="scores">Null for bosses that can be defeated.</param>
    public void Show(RaidBossObservable observable, RaidBossHsmData? scores)
    {
        var (boss, config, own) = (observable.RaidBoss, observable.RaidBoss.ConfigRaidBoss!, ProfileManager.Player);
        Object.Active = !boss.IsOngoing || scores is not null;
        BattleText.Object.Active = scores is { UseNoScore: false };
        if (!Object.Active) return;
        var isVictory = boss.GetState() == RaidBoss.State.Victory;
        Stage.Show(BattlePlace.StageOf(config.EnvironmentAssetId));
        Look.Setup(config.SkinnedHeroAsset?.BundleId, config.SkinnedHeroAsset?.GetAnimAssetPath(), AssetType.HeroAnimated);
        Shade.Active = boss.IsLost;
        if (boss.IsLost) Ribbon.Picture = LostRibbon;

        Show(Winner, isVictory ? own.GetSocialBasicInfo() : null);
        var helpers = observable.Participants.Where(part => part.Battles > 0 && part.Gamer.GamerId != own.BasicInfo?.GamerId).Take(Helpers)
            .Select(static part => part.Gamer).ToList();
        foreach (var (index, other) in Others.Index()) Show(other, isVictory ? helpers.ElementAtOrDefault(index) : null);

        RibbonText.Text = scores is null ? RaidBossObjectives.GetBossFinishDisplay(boss) : Util.Format("{0:N0}", scores.Score);
        ScoreText.Object.Active = scores is { ScoreDiff: > 0, UseNoScore: false };
        if (scores is null) return;
        ScoreText.Text = Util.Format("+{0:N0}", scores.ScoreDiff);
        BattleText.Text = Describe(scores, ConfigManager.Data.Currencies[config.HSMFirstRewardCurrency()!.RewardItemId]);
    }

    private static string Describe(RaidBossHsmData scores, Currency points)
    {
        var battle = RAID_BOSS_LAST_BATTLE_FORMAT.Format(scores.LastDamage, scores.LastScore, points.NameOf((long)scores.LastScore));
        if (scores.GuildScore <= 0) return battle;
        var gain = scores.GuildScore - scores.PreviousGuildScore;
        var guild = $"{RAID_BOSS_GUILD_SCORE_FORMAT.Format(scores.GuildScore)}{(gain > 0 ? Util.Format(" (+{0:N0})", gain) : "")}";
        return $"{battle}\n{(scores.GuildAllTimeBest > 0 ? RAID_BOSS_GUILD_BEST_FORMAT.Format(guild, scores.GuildAllTimeBest) : guild)}";
    }

    private static void Show(AsyncSkeleton figure, Profile.SocialBasicInfo? gamer)
    {
        var look = gamer?.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } hero ? hero.HeroAsset : null;
        figure.Object.Active = look is not null;
        if (look is not null) figure.Setup(look.BundleId, look.GetAnimAssetPath(), AssetType.HeroAnimated);
    }
}
