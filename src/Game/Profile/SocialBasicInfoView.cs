using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows a player: name, rank, leader, guild and last time online.</summary>
public sealed class SocialBasicInfoView : TemplateAssetView<SocialBasicInfo>
{
    private const string Yes = "YES";

    private static readonly (TemplateSymbolType Type, string Name)[] Symbols =
    [
        (TemplateSymbolType.String, "gamer.display"), (TemplateSymbolType.String, "gamer.rank"), (TemplateSymbolType.String, "gamer.lastOnline"),
        (TemplateSymbolType.AsyncSprite, "gamer.heroAssetId"), (TemplateSymbolType.AsyncSprite, "gamer.guild.memberIconId"),
        (TemplateSymbolType.Flag, "gamer.isYou"), (TemplateSymbolType.Flag, "gamer.guild.isLeader"),
        (TemplateSymbolType.AsyncSprite, "gamer.guild.frameImageAssetId"), (TemplateSymbolType.String, "gamer.guild.tag"),
    ];

    private static Data Data => ConfigManager.Data;

    public override void Setup(SocialBasicInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = nameof(SocialBasicInfoView);
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name) in Symbols) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (gamer, guild, settings) = (Model, Model?.GuildBasicInfo, Data.GuildSettings);
        string[] values =
        [
            gamer?.Display ?? "", gamer?.LevelDisplay(Data) ?? "", gamer?.LastActivity.DateUnitSinceNow() ?? "",
            gamer is null ? "" : LeaderAssetId(gamer), guild is null ? "" : GuildUtils.DisplayOf(Data, guild.MemberType)?.IconAssetId ?? "",
            gamer is not null && gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId ? Yes : "",
            guild is not null && guild.MemberType == settings.GuildLeaderType ? Yes : "",
            guild?.FrameAssetId ?? settings.NoGuildDefaultFrameAssetId, guild?.DisplayTag ?? "",
        ];
        foreach (var ((_, name), value) in Symbols.Zip(values)) replacements.Add(name, value);
    }

    /// <summary>Returns the id of the leader's art. A blank skin id means no skin.</summary>
    public static string LeaderAssetId(SocialBasicInfo gamer) =>
        string.IsNullOrWhiteSpace(gamer.LeaderSkinId) || Data.Skins.GetValueOrDefault(gamer.LeaderSkinId) is not { } skin
            ? gamer.LeaderConfigHeroId
            : skin.HeroAssetId;
}
