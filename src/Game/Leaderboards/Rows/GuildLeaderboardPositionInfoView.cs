using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The row of a guild.</summary>
public sealed class GuildLeaderboardPositionInfoView : StandingRowView<GuildLeaderboardPositionInfo>
{
    private static readonly ViewSymbols<GuildLeaderboardPositionInfoView> Symbols = new()
    {
        { "guild.display", static row => row.Guild?.Display },
        { "guild.tag", static row => row.Guild?.DisplayTag },
        { "guild.formattedname", static row => row.Guild is { } guild ? $"[{guild.DisplayTag}] {guild.Display}" : "" },
        { "guild.yourguild", static row => row.IsYours },
        { "guild.leaderboard.loading", static row => row.Model is null },
        { TemplateSymbolType.AsyncSprite, "guild.location.assetid", static row => row.Location?.ImageAssetId },
        { "guild.location.display", static row => $"{row.Location?.Display}" },
        { TemplateSymbolType.AsyncSprite, "guild.emblem.assetid", static row => GuildEmblems.EmblemOf(row.Guild) },
        { TemplateSymbolType.AsyncSprite, "guild.frame.assetid", static row => row.Guild?.FrameAssetId ?? Data.GuildSettings.DefaultFrameAssetId },
        { "guild.member.count", static row => $"{row.Guild?.MemberCount ?? 0}" },
        { "guild.member.max", static _ => $"{Data.GuildSettings.MaxMemberCount}" },
        { "guild.member.jointype", static row => row.Guild is { } guild ? $"{Data.GuildJoinTypeDisplays.GetValueOrDefault(guild.JoinType)?.Display}" : "" },
        { "guild.leaderboard.position", static row => row.PositionText },
        { "guild.leaderboard.score", static row => row.Model is { Score: >= 0 } entry ? Util.Format("{0:N0}", entry.Score) : None },
        { TemplateSymbolType.AsyncCurrencyIconSmall, "guild.leaderboard.points.id", static row => row.Leaderboard?.PointCurrencyId },
        { TemplateSymbolType.Color, "guild.leaderboard.ribbon.color", static row => row.RibbonColor(row.IsYours) },
        { TemplateSymbolType.AsyncSprite, "guild.leaderboard.guildwar.banner.assetid", static row =>
            (row.League?.RibbonAt(row.Position) as GuildLeaderboardRibbon)?.GuildWarBannerAssetId },
        { "guild.leaderboard.promote", static row => row.Promotes },
        { "guild.leaderboard.demote", static row => row.Demotes },
    };

    private static Data Data => ConfigManager.Data;

    public override void Setup(GuildLeaderboardPositionInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.GuildInfo?.GuildId ?? "";
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, this);

    private GuildInfo? Guild => Model?.GuildInfo;
    private Location? Location => Data.Locations.GetValueOrDefault(Guild?.LocationId ?? "");
    private bool IsYours => Guild is not null && ProfileManager.Player is { InGuild: true } player && player.GuildInfo?.GuildId == Guild.GuildId;
}
