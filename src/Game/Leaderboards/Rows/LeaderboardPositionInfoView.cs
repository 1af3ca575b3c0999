using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The row of a player.</summary>
public sealed class LeaderboardPositionInfoView : StandingRowView<LeaderboardPositionInfo>, IStaticLocalizer
{
    private static readonly LocalizedString
        PROFILE_INVITATION_TYPE_ALLOW = LocalizedString.Create("PROFILE_INVITATION_TYPE_ALLOW", "GUILD INVITES OK"),
        PROFILE_INVITATION_TYPE_BLOCK = LocalizedString.Create("PROFILE_INVITATION_TYPE_BLOCK", "NO GUILD INVITES");

    private static readonly ViewSymbols<LeaderboardPositionInfoView> Symbols = new()
    {
        { "leaderboard.solo.player.isYou", static row => row.IsYou },
        { "leaderboard.solo.player.display", static row => row.Player?.Display },
        { "leaderboard.solo.player.rank", static row => row.Player?.LevelDisplay(Data) },
        { "leaderboard.solo.player.lastOnline", static row => row.Player?.LastActivity.DateUnitSinceNow() },
        { "leaderboard.solo.player.invitationType", static row => row.Player?.InvitationType switch
        {
            InvitationType.Allow => $"{PROFILE_INVITATION_TYPE_ALLOW}",
            InvitationType.Block => $"{PROFILE_INVITATION_TYPE_BLOCK}",
            _ => "",
        } },
        { TemplateSymbolType.HeroPortrait, "leaderboard.solo.player.heroAssetId", static row => LeaderOf(row) },
        { TemplateSymbolType.AsyncSprite, "leaderboard.solo.player.guild.memberIconId", static row => SocialBasicInfoView.MemberIconOf(row.Guild) },
        { "leaderboard.solo.player.guild.isLeader", static row => SocialBasicInfoView.IsLeader(row.Guild) },
        { TemplateSymbolType.AsyncSprite, "leaderboard.solo.player.guild.frameImageAssetId", static row =>
            row.Guild?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId },
        { "leaderboard.solo.player.guild.tag", static row => row.Guild?.DisplayTag },
        { "leaderboard.solo.loading", static _ => false },
        { "leaderboard.solo.position", static row => row.PositionText },
        { "leaderboard.solo.score", static row => row.Model is { Score: > 0 } entry ? Util.Format("{0:N0}", entry.Score) : None },
        { TemplateSymbolType.AsyncCurrencyIconSmall, "leaderboard.solo.points.id", static row => row.Leaderboard?.PointCurrencyId },
        { TemplateSymbolType.Color, "leaderboard.solo.ribbon.color", static row => row.RibbonColor(row.IsYou) },
        { "leaderboard.solo.promote", static row => row.Promotes },
        { "leaderboard.solo.demote", static row => row.Demotes },
        { TemplateSymbolType.SceneLocation, "leaderboard.solo.player.profileSceneLocation", static row => $"PlayerProfile/{row.Player?.Display}" },
        { TemplateSymbolType.HeroSkeleton, "leaderboard.solo.player.heroAssetId.skeleton", static row => LeaderOf(row) },
        { TemplateSymbolType.HeroSkeletonAndAmbientFX, "leaderboard.solo.player.heroAssetId.skeletonAndAmbientFx", static row => LeaderOf(row) },
    };

    private static Data Data => ConfigManager.Data;

    public override void Setup(LeaderboardPositionInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = nameof(LeaderboardPositionInfoView);
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, this);

    private SocialBasicInfo? Player => Model?.Player;
    private GuildBasicInfo? Guild => Player?.GuildBasicInfo;
    private bool IsYou => Player is not null && Player.GamerId == ProfileManager.Player?.BasicInfo?.GamerId;

    private static string LeaderOf(LeaderboardPositionInfoView row) => row.Player is { } player ? SocialBasicInfoView.LeaderAssetId(player) : "";
}
