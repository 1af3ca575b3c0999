using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows a player: name, rank, leader, guild and last time online.</summary>
public sealed class SocialBasicInfoView : TemplateAssetView<SocialBasicInfo>
{
    private static readonly ViewSymbols<SocialBasicInfo?> Symbols = new()
    {
        { "gamer.display", static gamer => gamer?.Display },
        { "gamer.rank", static gamer => gamer?.LevelDisplay(Data) },
        { "gamer.lastOnline", static gamer => gamer?.LastActivity.DateUnitSinceNow() },
        { TemplateSymbolType.AsyncSprite, "gamer.heroAssetId", static gamer => gamer is null ? "" : LeaderAssetId(gamer) },
        { TemplateSymbolType.AsyncSprite, "gamer.guild.memberIconId", static gamer => MemberIconOf(gamer?.GuildBasicInfo) },
        { "gamer.isYou", static gamer => gamer is not null && gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId },
        { "gamer.guild.isLeader", static gamer => IsLeader(gamer?.GuildBasicInfo) },
        { TemplateSymbolType.AsyncSprite, "gamer.guild.frameImageAssetId", static gamer =>
            gamer?.GuildBasicInfo?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId },
        { "gamer.guild.tag", static gamer => gamer?.GuildBasicInfo?.DisplayTag },
    };

    private static Data Data => ConfigManager.Data;

    public override void Setup(SocialBasicInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = nameof(SocialBasicInfoView);
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    /// <summary>Returns the icon of the player's rank in the guild.</summary>
    public static string MemberIconOf(GuildBasicInfo? guild) => guild is null ? "" : GuildUtils.DisplayOf(Data, guild.MemberType)?.IconAssetId ?? "";

    public static bool IsLeader(GuildBasicInfo? guild) => guild is not null && guild.MemberType == Data.GuildSettings.GuildLeaderType;

    /// <summary>Returns the id of the leader's art. A blank skin id means no skin.</summary>
    public static string LeaderAssetId(SocialBasicInfo gamer) =>
        string.IsNullOrWhiteSpace(gamer.LeaderSkinId) || Data.Skins.GetValueOrDefault(gamer.LeaderSkinId) is not { } skin
            ? gamer.LeaderConfigHeroId
            : skin.HeroAssetId;
}
