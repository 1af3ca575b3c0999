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

    private static readonly ViewSymbols<GuildChatMessage?> Symbols = new()
    {
        { "guild.message.member.display", static message => message?.Member?.Display },
        { "guild.message.member.displayWithTag", static message => message?.Member?.DisplayWithTag },
        { "guild.message.member.tag", static message => GuildOf(message)?.DisplayTag },
        { "guild.message.message", static message => message?.Message },
        { "guild.message.timeSinceCreate", static message => message?.CreateTime.DateUnitSinceNow() },
        { TemplateSymbolType.AsyncSprite, "guild.message.member.heroAssetId", static message =>
            message?.Member is { } member ? SocialBasicInfoView.LeaderAssetId(member) : "" },
        { TemplateSymbolType.AsyncSprite, "guild.message.member.typeIconId", static message => SocialBasicInfoView.MemberIconOf(GuildOf(message)) },
        { "guild.message.member.isLeader", static message => SocialBasicInfoView.IsLeader(GuildOf(message)) },
        { TemplateSymbolType.AsyncSprite, "guild.message.frame.assetid", static message =>
            GuildOf(message)?.FrameAssetId ?? Data.GuildSettings.DefaultFrameAssetId },
    };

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

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    /// <summary>Returns the sender's guild; null for messages of the game itself.</summary>
    private static GuildBasicInfo? GuildOf(GuildChatMessage? message) => message is null || IsFromSystem(message) ? null : message.Member?.GuildBasicInfo;
}
