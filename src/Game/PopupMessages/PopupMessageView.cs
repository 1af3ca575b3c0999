using QV.Config;

namespace QV;

/// <summary>The content of a message and its buttons. Its template can name the ranks at which guilds are open to players.</summary>
public sealed class PopupMessageView : TemplateAssetView<PopupMessage>
{
    private const string UnlockRank = "guild.unlock.rank", CreateRank = "guild.create.rank";

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, UnlockRank);
        addImplicit(TemplateSymbolType.String, CreateRank);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var settings = ConfigManager.Data.GuildSettings;
        replacements.Add(UnlockRank, Util.Format("{0:N0}", settings.UnlockRank));
        replacements.Add(CreateRank, Util.Format("{0:N0}", settings.CreateRank));
    }
}
