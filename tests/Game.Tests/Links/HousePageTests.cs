using System.Net;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class HousePageTests : ScreenTest
{
    private readonly Browser _browser = new();

    private sealed class Browser : Device
    {
        public Uri? Page { get; private set; }

        protected override bool Open(Uri address)
        {
            Page = address;
            return true;
        }
    }

    public HousePageTests() => World.Provide<Device>(_browser);

    [Theory]
    [InlineData("English", "Terms of service", "Privacy policy", "Licences", "Help", "News from the stage", "Who made this", "How was the play?")]
    [InlineData("German", "Nutzungsbedingungen", "Datenschutz", "Lizenzen", "Hilfe", "Neues von der Bühne", "Wer das gemacht hat", "Wie war das Stück?")]
    [InlineData("French", "Conditions d’utilisation", "Confidentialité", "Licences", "Aide", "Nouvelles de la scène", "Qui a fait tout cela",
        "Comment était la pièce&nbsp;?")]
    public async Task Every_configured_link_opens_a_page_in_the_players_language(string language, params string[] titles)
    {
        LocalizationManager.ActiveLanguage = language;
        var (legal, links) = (Data.LegalSettings!, Data.SocialLinks);
        string[] pages =
        [
            legal.TermsOfServiceUrl, legal.PrivacyPolicyUrl, legal.SoftwareLicensingUrl, links["help"].Url, links["news"].Url, links["credits"].Url,
            Data.AndroidRatingSettings!.RatingsUrl,
        ];
        // Reading continues on other threads, which have no game.
        var opened = pages.Select(page =>
        {
            URLHelper.OpenURL(page);
            return _browser.Page!;
        }).ToList();
        foreach (var (page, title) in opened.Zip(titles)) Assert.Contains($"<h1>{title}</h1>", await Read(page), StringComparison.Ordinal);
    }

    [Fact]
    public async Task The_support_page_lists_the_details_as_plain_text()
    {
        ErrorPopup.OpenSupportUrl(popup: true);
        Assert.Contains($"player: {Me.BasicInfo!.GamerId}", await Read(_browser.Page!), StringComparison.Ordinal);
        Assert.Contains("&lt;script&gt;", await Read(new(Game.Server.Address, "pages/English/support?device=%3Cscript%3E")), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("pages/Klingon/help", HttpStatusCode.OK)]
    [InlineData("pages/English/treasure", HttpStatusCode.NotFound)]
    [InlineData("pages/help", HttpStatusCode.NotFound)]
    public async Task Unknown_languages_get_English_and_unknown_pages_nothing(string path, HttpStatusCode status)
    {
        using var client = new HttpClient();
        using var answer = await client.GetAsync(new Uri(Game.Server.Address, path));
        Assert.Equal(status, answer.StatusCode);
    }

    [Fact]
    public void A_question_keeps_its_text_and_links_if_no_browser_opens()
    {
        World.Provide<Device>(new());
        ErrorPopup.ShowAlertOne("Our terms", "Please read them", "ACCEPT");
        Settle();
        foreach (var page in new[] { "terms", "privacy" })
        {
            URLHelper.OpenURL(page);
            var text = ((AlertViewPopupController)PopupManager.Instance.PopupController!).AlertView.BodyText.Text;
            Assert.StartsWith("Please read them", text, StringComparison.Ordinal);
            Assert.EndsWith($"/{page}", text, StringComparison.Ordinal);
        }
    }

    private static async Task<string> Read(Uri page)
    {
        using var client = new HttpClient();
        return await client.GetStringAsync(page);
    }
}
