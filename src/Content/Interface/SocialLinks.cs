using QV.Config;

namespace QV.Content;

/// <summary>Links to web pages, and the links that players share.</summary>
public sealed class SocialLinks : Chapter
{
    /// <summary>The data for support: version, configuration, device, machine, system and player.</summary>
    private const string Form = "?version={0}&content={1}&device={2}&machine={3}&system={4}&player={5}";

    public override void Write()
    {
        Link("news", "News from the stage", "news", "megaphone", pays: 10);
        Link("invite", "Invite a friend", "", "share");
        Link("credits", "Who made this", "credits", "heart_outline");
        // The card opens the help pages; the form is for bug reports.
        Link("support", "Help", $"support{Form}", "help");
        Link("help", "", $"help{Form}", "help");
        Data.SocialLinks["help"].HideInUi = true;
        (Data.Settings.SupportSocialLinkId, Data.Settings.NetworkErrorSocialLinkId) = ("support", "help");

        Share("noname", "Come and play Vantorial with me! Somebody is cutting holes in the scenery, and we need every lantern.");
        Share("username", "Come and play Vantorial with me! Ask for {0} at the stage door.");
        Share("guild", "{0} has a seat for you in Vantorial. Tell them that {1} sent you.");
        Share("subject", "A seat in the theatre");
        Data.ShareSheetSettings = new("subject", "noname", "subject", "username", "subject", "guild", "news", "news", "", "invite", "subject", false);
    }

    /// <param name="page">A page of the game's server.</param>
    /// <param name="pays">The gems that the first visit pays.</param>
    private void Link(string id, string name, string page, string icon, int pays = 0)
    {
        var picture = $"pictures/icons/{icon}";
        Data.Assets[picture] = Members.Complete(new Asset { AssetId = picture, AssetPath = picture, AssetType = AssetType.Image });
        Data.SocialLinks[id] = Members.Complete(new SocialLink
        {
            SocialLinkId = id,
            Display = Text(name),
            DisplayOrder = Data.SocialLinks.Count,
            Url = page,
            ImageAssetId = picture,
            CurrencyId = pays > 0 ? Currencies.Gems : "",
            CurrencyAmount = pays,
        });
    }

    private void Share(string id, string text) => Data.ShareTexts[id] = new(id, Text(text));
}
