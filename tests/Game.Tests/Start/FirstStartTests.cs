using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class FirstStartTests : StartTest
{
    [Fact]
    public void An_answer_survives_the_end_of_the_program()
    {
        using var device = new Device();
        using (var game = StartGame(token: "newcomer", device: new SameFolder(device.DataFolder))) AnswerFirstQuestions(game);
        using (var again = StartGame(token: "newcomer", device: new SameFolder(device.DataFolder))) ReachMainMenu(again);
        // This may be the wrong account.
        using var other = StartGame(token: "somebody", device: new SameFolder(device.DataFolder));
        AnswerFirstQuestions(other);
    }

    [Fact]
    public void A_refused_acceptance_of_the_terms_does_not_lock_the_player_out()
    {
        Server.Faults.Inject(ErrorReason.RequestSpecific, ProtocolConstants.LegalAcceptUrl, times: 100);
        using var game = StartGame(token: "newcomer");
        AnswerFirstQuestions(game);
    }

    [Fact]
    public void A_new_player_accepts_the_terms_once_and_is_asked_on_each_device_whether_he_is_new_until_he_has_won_experience()
    {
        using (var game = StartGame(token: "somebody"))
        {
            game.Driver.Press("Returning");
            // The question stays open while the player reads how to recover an account.
            game.Driver.Press("Recover");
            game.Driver.Press("Skip");
            Assert.False(StartupManager.Instance.LegalSettingsChecked);
            game.Driver.Press("TAKE MY SEAT");
            ReachMainMenu(game);
            Assert.Equal((1, 1), (ProfileManager.Player.Stats!.TermsOfServiceVersion, ProfileManager.Player.Stats.PrivacyPolicyVersion));
        }
        using (var again = StartGame(token: "somebody"))
        {
            again.Driver.Press("New");
            ReachMainMenu(again);
            again.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, 1)));
        }
        using var experienced = StartGame(token: "somebody");
        ReachMainMenu(experienced);
    }
}
