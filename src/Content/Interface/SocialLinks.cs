using QV.Config;

namespace QV.Content;

public sealed class SocialLinks : Chapter
{
    public const string Support = "support";

    public override void Write()
    {
        Link(Support, "Support", "https://vantorial.example/support");
        Link("news", "News from the stage", "https://vantorial.example/news", pays: 10);
        Link("credits", "Who made this", "https://vantorial.example/credits");
    }

    /// <param name="pays">Gems for the first visit.</param>
    private void Link(string id, string name, string address, int pays = 0) => Data.SocialLinks[id] = Members.Complete(new SocialLink
    {
        SocialLinkId = id,
        Display = Text(name),
        DisplayOrder = Data.SocialLinks.Count,
        Url = address,
        HideInUi = id == Support,
        CurrencyId = pays > 0 ? Currencies.Gems : "",
        CurrencyAmount = pays,
    });
}
