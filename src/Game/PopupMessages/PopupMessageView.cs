using QV.Config;

namespace QV;

/// <summary>The content of a message and its buttons. Its template can name the ranks at which guilds are open to players.</summary>
public sealed class PopupMessageView : TemplateAssetView<PopupMessage>
{
    private static readonly ViewSymbols<GuildSettings> Symbols = new()
    {
        { "guild.unlock.rank", static settings => Util.Format("{0:N0}", settings.UnlockRank) },
        { "guild.create.rank", static settings => Util.Format("{0:N0}", settings.CreateRank) },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, ConfigManager.Data.GuildSettings);
}
