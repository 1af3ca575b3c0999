using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A message in a chat.</summary>
public sealed class GuildChatMessageView : TemplateAssetView<GuildChatMessage>
{
    /// <summary>The sender of messages from the game itself.</summary>
    public const string SystemSender = ProfileConstants.SystemGamerId;

    private const float PendingOpacity = 0.62f;
    private const string Yes = "YES";

    private static readonly (TemplateSymbolType Type, string Name)[] Symbols =
    [
        (TemplateSymbolType.String, "guild.message.member.display"), (TemplateSymbolType.String, "guild.message.member.displayWithTag"),
        (TemplateSymbolType.String, "guild.message.member.tag"), (TemplateSymbolType.String, "guild.message.message"),
        (TemplateSymbolType.String, "guild.message.timeSinceCreate"), (TemplateSymbolType.AsyncSprite, "guild.message.member.heroAssetId"),
        (TemplateSymbolType.AsyncSprite, "guild.message.member.typeIconId"), (TemplateSymbolType.Flag, "guild.message.member.isLeader"),
        (TemplateSymbolType.AsyncSprite, "guild.message.frame.assetid"),
    ];

    /// <summary>The sender's portrait. Absent in notices without a face.</summary>
    [Set] public DarkenButton? AvatarRoot { get; init; }

    /// <summary>Everything that fades while the player's own message is being sent.</summary>
    [Set] public Group? Look { get; init; }

    // One of the two is shown.
    [Set] public SceneObject? Age { get; init; }
    [Set] public SceneObject? SendingMark { get; init; }

    private static Data Data => ConfigManager.Data;

    public static bool IsFromSystem(GuildChatMessage message) => message.Member?.GamerId == SystemSender;

    public override void Setup(GuildChatMessage? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.ClientGuid ?? "";
        base.Setup(model, loader, withTemplates);
    }

    public void ShowPending(bool isPending)
    {
        if (Look.IsAlive()) Look.Opacity = isPending ? PendingOpacity : 1;
        if (Age.IsAlive()) Age.Active = !isPending;
        if (SendingMark.IsAlive()) SendingMark.Active = isPending;
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name) in Symbols) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (sender, settings) = (Model?.Member, Data.GuildSettings);
        var guild = Model is null || IsFromSystem(Model) ? null : sender?.GuildBasicInfo;
        string[] values =
        [
            sender?.Display ?? "", sender?.DisplayWithTag ?? "", guild?.DisplayTag ?? "", Model?.Message ?? "", Model?.CreateTime.DateUnitSinceNow() ?? "",
            sender?.GetProfileHero(Data) is { ConfigHero: not null } leader ? leader.HeroAsset.HeroId : "",
            guild is null ? "" : GuildUtils.DisplayOf(Data, guild.MemberType)?.IconAssetId ?? "",
            guild is not null && guild.MemberType == settings.GuildLeaderType ? Yes : "", guild?.FrameAssetId ?? settings.DefaultFrameAssetId,
        ];
        foreach (var ((_, name), value) in Symbols.Zip(values)) replacements.Add(name, value);
    }
}
