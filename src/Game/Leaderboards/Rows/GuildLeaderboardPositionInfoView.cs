using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The row of a guild.</summary>
public sealed class GuildLeaderboardPositionInfoView : StandingRowView<GuildLeaderboardPositionInfo>
{
    private static readonly (TemplateSymbolType, string)[] AllSymbols =
    [
        (TemplateSymbolType.String, "guild.display"), (TemplateSymbolType.String, "guild.tag"), (TemplateSymbolType.String, "guild.formattedname"),
        (TemplateSymbolType.Flag, "guild.yourguild"), (TemplateSymbolType.Flag, "guild.leaderboard.loading"),
        (TemplateSymbolType.AsyncSprite, "guild.location.assetid"), (TemplateSymbolType.String, "guild.location.display"),
        (TemplateSymbolType.AsyncSprite, "guild.emblem.assetid"), (TemplateSymbolType.AsyncSprite, "guild.frame.assetid"),
        (TemplateSymbolType.String, "guild.member.count"), (TemplateSymbolType.String, "guild.member.max"),
        (TemplateSymbolType.String, "guild.member.jointype"), (TemplateSymbolType.String, "guild.leaderboard.position"),
        (TemplateSymbolType.String, "guild.leaderboard.score"), (TemplateSymbolType.AsyncCurrencyIconSmall, "guild.leaderboard.points.id"),
        (TemplateSymbolType.Color, "guild.leaderboard.ribbon.color"), (TemplateSymbolType.AsyncSprite, "guild.leaderboard.guildwar.banner.assetid"),
        (TemplateSymbolType.Flag, "guild.leaderboard.promote"), (TemplateSymbolType.Flag, "guild.leaderboard.demote"),
    ];

    private static Data Data => ConfigManager.Data;

    public override void Setup(GuildLeaderboardPositionInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.GuildInfo?.GuildId ?? "";
        base.Setup(model, loader, withTemplates);
    }

    protected override (TemplateSymbolType Type, string Name)[] Symbols => AllSymbols;

    protected override string[] FindValues()
    {
        var (guild, settings) = (Model?.GuildInfo, Data.GuildSettings);
        var isYours = guild is not null && ProfileManager.Player is { InGuild: true } player && player.GuildInfo?.GuildId == guild.GuildId;
        var location = Data.Locations.GetValueOrDefault(guild?.LocationId ?? "");
        var banner = (League?.RibbonAt(Position) as GuildLeaderboardRibbon)?.GuildWarBannerAssetId ?? "";
        return
        [
            guild?.Display ?? "",
            guild?.DisplayTag ?? "",
            guild is null ? "" : $"[{guild.DisplayTag}] {guild.Display}",
            Flag(isYours),
            Flag(Model is null),
            location?.ImageAssetId ?? "",
            $"{location?.Display}",
            GuildEmblems.EmblemOf(guild),
            guild?.FrameAssetId ?? settings.DefaultFrameAssetId,
            $"{guild?.MemberCount ?? 0}",
            $"{settings.MaxMemberCount}",
            guild is null ? "" : $"{Data.GuildJoinTypeDisplays.GetValueOrDefault(guild.JoinType)?.Display}",
            PositionText,
            Model is { Score: >= 0 } ? Util.Format("{0:N0}", Model.Score) : None,
            Leaderboard?.PointCurrencyId ?? "",
            RibbonColor(isYours),
            banner,
            Promote,
            Demote,
        ];
    }
}
