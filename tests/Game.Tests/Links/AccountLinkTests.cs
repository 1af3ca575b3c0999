using Vantorial.Engine;

namespace QV.Tests;

public sealed class AccountLinkTests : StartTest
{
    private sealed class Browser : Device
    {
        public string Page { get; private set; } = "";

        protected override bool Open(Uri address)
        {
            Page = address.AbsoluteUri;
            return true;
        }
    }

    [Fact]
    public void An_account_is_linked_only_when_the_player_began_it_and_agrees_in_the_end()
    {
        using var game = StartGame(token: "linker");
        var browser = new Browser();
        game.World.Provide<Device>(browser);
        AnswerFirstQuestions(game);

        string Begin()
        {
            Follow(game, "vantorial://linkthequorvik");
            game.Driver.Press("LINK");
            game.Until(() => !ModalManager.Instance.ModalIsActive, "the answered question to go");
            return browser.Page.Split("state=")[1];
        }

        void IsIgnored(string link)
        {
            Follow(game, link);
            game.Pass(0.5);
            Assert.False(PopupManager.Instance.PopupIsActive);
        }

        var previous = Begin();
        var state = Begin();
        foreach (var link in new[] { "velka_auth?code", "velka_auth?code?", $"velka_auth?code?{previous}", $"velka_auth??{state}" })
            IsIgnored($"vantorial://{link}");
        Follow(game, $"vantorial://velka_auth?code?{state}");
        game.Driver.Press("LATER");
        game.Until(() => !PopupManager.Instance.PopupIsActive, "the question to go");
        IsIgnored($"vantorial://velka_auth?code?{state}");
        Assert.False(ProfileManager.Player.BasicInfo!.IsLinkedToTheQuorvik);

        Follow(game, $"vantorial://velka_auth?code?{Begin()}");
        game.Driver.Press("LINK");
        game.Until(() => ProfileManager.Player.BasicInfo!.IsLinkedToTheQuorvik, "the link");
        Assert.DoesNotContain(game.Log, line => line.Contains(state, StringComparison.Ordinal));
    }
}
