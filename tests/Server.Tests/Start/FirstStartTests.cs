using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class FirstStartTests : StartTest
{
    [Fact]
    public void A_new_player_accepts_the_terms_once_and_is_asked_whether_he_is_new_until_he_has_won_experience()
    {
        using (var game = Sit(token: "somebody"))
        {
            game.Driver.Press("Returning");
            // Reading how to get an account back leaves the question there.
            game.Driver.Press("Recover");
            game.Driver.Press("Skip");
            Assert.False(StartupManager.Instance.LegalSettingsChecked);
            game.Driver.Press("TAKE MY SEAT");
            ReachMainMenu(game);
            Assert.Equal((1, 1), (ProfileManager.Player!.Stats!.TermsOfServiceVersion, ProfileManager.Player.Stats.PrivacyPolicyVersion));
        }
        using (var again = Sit(token: "somebody"))
        {
            again.Driver.Press("New");
            ReachMainMenu(again);
            again.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, 1)));
        }
        using var experienced = Sit(token: "somebody");
        ReachMainMenu(experienced);
    }
}
