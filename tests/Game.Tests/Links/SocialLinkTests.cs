using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SocialLinkTests : ScreenTest
{
    private readonly Browser _browser = new();

    public SocialLinkTests() => World.Provide<Device>(_browser);

    private sealed class Browser : Device
    {
        public List<string> Pages { get; } = [];

        protected override bool Open(Uri address)
        {
            Pages.Add(address.AbsoluteUri);
            return true;
        }
    }

    [Fact]
    public void The_first_visit_pays_and_the_card_no_longer_shows_the_reward()
    {
        var (link, gems) = (Data.SocialLinks["news"], Me.Currencies!["gems"].Amount);
        var card = new SceneObject("card", World.AddScene("page").Root, layout: true);
        var reward = new SceneObject("reward", card).Add<SocialLinkCardCurrency>();
        var text = new SceneObject("text", reward.Object).Add(new Label());
        card.Add<SocialLinkCard>().Setup(link);
        Assert.Equal((true, "+10"), (text.Enabled, text.Text));

        for (var visits = 1; visits <= 2; visits++)
        {
            SocialLinkManager.Instance.ClaimSocialLink(link, () => card.Get<SocialLinkCard>()!.Setup(link));
            Driver.Until(() => _browser.Pages.Count == visits, "the page to open");
            Assert.Equal(gems + 10, Me.Currencies["gems"].Amount);
            Assert.False(text.Enabled);
        }

        card.Get<SocialLinkCard>()!.Setup(new() { SocialLinkId = "free", CurrencyId = "gems" });
        Assert.False(text.Enabled);
    }

    [Fact]
    public void Only_a_successful_claim_is_reported_as_the_first_one()
    {
        List<bool> reports = [];
        Analytics.Instance.Add(new Recorder(reports));
        Game.Server.Faults.Inject(Server.FaultKind.Error, "sociallinks/claim", times: 1,
            new(Protocol.ErrorReason.RequestSpecific, "") { ErrorPopup = new("", "This link is gone.", []) });
        for (var visits = 1; visits <= 3; visits++)
        {
            SocialLinkManager.Instance.ClaimSocialLink(Data.SocialLinks["news"], null);
            Driver.Until(() => _browser.Pages.Count == visits, "the page to open");
        }
        Assert.Equal([false, true, false], reports);
    }

    [Fact]
    public void Repeated_invitations_show_one_toast()
    {
        Open(new MainMenuSceneModel());
        for (var i = 0; i < 5; i++) SocialLinkManager.Instance.OpenSocialLink(Data.SocialLinks["invite"], null);
        Assert.Contains(Me.BasicInfo!.Display, World.Service<Clipboard>().Text, StringComparison.Ordinal);
        Driver.Pass(1);
        Assert.True(ChromeManager.Instance.Chrome.ToastIsVisible);
        Driver.Pass(Data.Settings.InAppToastDuration + 1);
        Assert.False(ChromeManager.Instance.Chrome.ToastIsVisible);
    }

    [Fact]
    public void Links_other_than_web_pages_are_not_opened()
    {
        var link = new SocialLink { SocialLinkId = "trap", Url = "file:///bin/sh", CurrencyId = "" };
        SocialLinkManager.Instance.ClaimSocialLink(link, null);
        Assert.Empty(_browser.Pages);
        Assert.Contains(Game.Log, line => line.StartsWith("Warning: the address can't be opened: file", StringComparison.Ordinal));
    }

    private sealed class Recorder(List<bool> reports) : AnalyticsModule
    {
        public override void SocialLinkOpen(SocialLink socialLink, bool firstClaim) => reports.Add(firstClaim);
    }
}
