using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The row of a player.</summary>
public sealed class LeaderboardPositionInfoView : StandingRowView<LeaderboardPositionInfo>, IStaticLocalizer
{
    private static readonly LocalizedString
        PROFILE_INVITATION_TYPE_ALLOW = LocalizedString.Create("PROFILE_INVITATION_TYPE_ALLOW", "GUILD INVITES OK"),
        PROFILE_INVITATION_TYPE_BLOCK = LocalizedString.Create("PROFILE_INVITATION_TYPE_BLOCK", "NO GUILD INVITES");

    private static readonly (TemplateSymbolType, string)[] AllSymbols =
    [
        (TemplateSymbolType.Flag, "leaderboard.solo.player.isYou"), (TemplateSymbolType.String, "leaderboard.solo.player.display"),
        (TemplateSymbolType.String, "leaderboard.solo.player.rank"), (TemplateSymbolType.String, "leaderboard.solo.player.lastOnline"),
        (TemplateSymbolType.String, "leaderboard.solo.player.invitationType"), (TemplateSymbolType.HeroPortrait, "leaderboard.solo.player.heroAssetId"),
        (TemplateSymbolType.AsyncSprite, "leaderboard.solo.player.guild.memberIconId"), (TemplateSymbolType.Flag, "leaderboard.solo.player.guild.isLeader"),
        (TemplateSymbolType.AsyncSprite, "leaderboard.solo.player.guild.frameImageAssetId"), (TemplateSymbolType.String, "leaderboard.solo.player.guild.tag"),
        (TemplateSymbolType.Flag, "leaderboard.solo.loading"), (TemplateSymbolType.String, "leaderboard.solo.position"),
        (TemplateSymbolType.String, "leaderboard.solo.score"), (TemplateSymbolType.AsyncCurrencyIconSmall, "leaderboard.solo.points.id"),
        (TemplateSymbolType.Color, "leaderboard.solo.ribbon.color"), (TemplateSymbolType.Flag, "leaderboard.solo.promote"),
        (TemplateSymbolType.Flag, "leaderboard.solo.demote"), (TemplateSymbolType.SceneLocation, "leaderboard.solo.player.profileSceneLocation"),
        (TemplateSymbolType.HeroSkeleton, "leaderboard.solo.player.heroAssetId.skeleton"),
        (TemplateSymbolType.HeroSkeletonAndAmbientFX, "leaderboard.solo.player.heroAssetId.skeletonAndAmbientFx"),
    ];

    private static Data Data => ConfigManager.Data;

    public override void Setup(LeaderboardPositionInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = nameof(LeaderboardPositionInfoView);
        base.Setup(model, loader, withTemplates);
    }

    protected override (TemplateSymbolType Type, string Name)[] Symbols => AllSymbols;

    protected override string[] FindValues()
    {
        var (player, guild, settings) = (Model?.Player, Model?.Player?.GuildBasicInfo, Data.GuildSettings);
        var isYou = player is not null && player.GamerId == ProfileManager.Player?.BasicInfo?.GamerId;
        var hero = player is null ? "" : SocialBasicInfoView.LeaderAssetId(player);
        return
        [
            Flag(isYou),
            player?.Display ?? "",
            player?.LevelDisplay(Data) ?? "",
            player?.LastActivity.DateUnitSinceNow() ?? "",
            player?.InvitationType switch
            {
                InvitationType.Allow => $"{PROFILE_INVITATION_TYPE_ALLOW}",
                InvitationType.Block => $"{PROFILE_INVITATION_TYPE_BLOCK}",
                _ => "",
            },
            hero,
            guild is null ? "" : GuildUtils.DisplayOf(Data, guild.MemberType)?.IconAssetId ?? "",
            Flag(guild is not null && guild.MemberType == settings.GuildLeaderType),
            guild?.FrameAssetId ?? settings.NoGuildDefaultFrameAssetId,
            guild?.DisplayTag ?? "",
            "",
            PositionText,
            Model is { Score: > 0 } ? Util.Format("{0:N0}", Model.Score) : None,
            Leaderboard?.PointCurrencyId ?? "",
            RibbonColor(isYou),
            Promote,
            Demote,
            $"PlayerProfile/{player?.Display}",
            hero,
            hero,
        ];
    }
}
