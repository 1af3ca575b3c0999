using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Describes a guild.</summary>
public sealed class GuildInfoView : TemplateAssetView<GuildInfo>
{
    private static readonly ViewSymbols<GuildInfo?> Symbols = new()
    {
        { "guild.display", static guild => guild?.Display },
        { "guild.tag", static guild => guild?.DisplayTag },
        { "guild.description", static guild => guild?.Description },
        { "guild.announcement", static guild => guild?.Announcement },
        { "guild.membercount", static guild => Count(guild?.MemberCount) },
        { "guild.membermax", static guild => guild is null ? "" : Count(Data.GuildSettings.MaxMemberCount) },
        { "guild.jointype.display", static guild => guild is null ? "" : $"{Data.GuildJoinTypeDisplays.GetValueOrDefault(guild.JoinType)?.Display}" },
        { "guild.leadertype.display", static _ => $"{Data.GuildMemberTypeDisplays.GetValueOrDefault(Data.GuildSettings.GuildLeaderType)?.Display}" },
        { TemplateSymbolType.AsyncSprite, "guild.location.assetid", static guild => LocationOf(guild)?.ImageAssetId },
        { "guild.location.display", static guild => $"{LocationOf(guild)?.Display}" },
        { TemplateSymbolType.AsyncSprite, "guild.emblem.assetid", static guild => GuildEmblems.EmblemOf(guild) },
        { TemplateSymbolType.AsyncSprite, "guild.frame.assetid", static guild => guild?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId },
        { "guild.member.joinrequestcount", static guild => Count(guild?.PendingJoinRequestsCount) },
        { "guild.member.showjoinrequests", static guild => guild is { ShowPendingJoinRequests: true } },
    };

    private static Data Data => ConfigManager.Data;

    /// <summary>The template must have been loaded by <see cref="GuildPromoView.LoadSyncPrefab"/>.</summary>
    public static GuildInfoView SetupPrefab(string prefabId, GuildInfo? guildInfo, AssetLoader assetLoader, SceneObject parent)
    {
        var prefab = Data.TemplatePrefabs[prefabId];
        var view = assetLoader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(parent).Need<GuildInfoView>();
        view.Setup(guildInfo, assetLoader, prefab.TemplateIds);
        return view;
    }

    public override void Setup(GuildInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.GuildId ?? "";
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    private static Location? LocationOf(GuildInfo? guild) => Data.Locations.GetValueOrDefault(guild?.LocationId ?? "");

    private static string Count(int? number) => number is null ? "" : Util.Format("{0:N0}", number);
}
