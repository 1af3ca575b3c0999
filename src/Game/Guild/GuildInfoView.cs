using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Describes a guild.</summary>
public sealed class GuildInfoView : TemplateAssetView<GuildInfo>
{
    private static readonly (TemplateSymbolType Type, string Name)[] Symbols =
    [
        (TemplateSymbolType.String, "guild.display"), (TemplateSymbolType.String, "guild.tag"), (TemplateSymbolType.String, "guild.description"),
        (TemplateSymbolType.String, "guild.announcement"),
        (TemplateSymbolType.String, "guild.membercount"), (TemplateSymbolType.String, "guild.membermax"),
        (TemplateSymbolType.String, "guild.jointype.display"), (TemplateSymbolType.String, "guild.leadertype.display"),
        (TemplateSymbolType.AsyncSprite, "guild.location.assetid"), (TemplateSymbolType.String, "guild.location.display"),
        (TemplateSymbolType.AsyncSprite, "guild.emblem.assetid"), (TemplateSymbolType.AsyncSprite, "guild.frame.assetid"),
        (TemplateSymbolType.String, "guild.member.joinrequestcount"), (TemplateSymbolType.Flag, "guild.member.showjoinrequests"),
    ];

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

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name) in Symbols) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (guild, settings) = (Model, Data.GuildSettings);
        var location = Data.Locations.GetValueOrDefault(guild?.LocationId ?? "");
        string[] values =
        [
            guild?.Display ?? "", guild?.DisplayTag ?? "", guild?.Description ?? "", guild?.Announcement ?? "",
            Count(guild?.MemberCount), guild is null ? "" : Count(settings.MaxMemberCount),
            guild is null ? "" : $"{Data.GuildJoinTypeDisplays.GetValueOrDefault(guild.JoinType)?.Display}",
            $"{Data.GuildMemberTypeDisplays.GetValueOrDefault(settings.GuildLeaderType)?.Display}",
            location?.ImageAssetId ?? "", $"{location?.Display}",
            GuildEmblems.EmblemOf(guild), guild?.FrameAssetId ?? settings.NoGuildDefaultFrameAssetId,
            Count(guild?.PendingJoinRequestsCount), guild is { ShowPendingJoinRequests: true } ? "YES" : "",
        ];
        foreach (var ((_, name), value) in Symbols.Zip(values)) replacements.Add(name, value);

        static string Count(int? number) => number is null ? "" : Util.Format("{0:N0}", number);
    }
}
