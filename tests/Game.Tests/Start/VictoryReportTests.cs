using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class VictoryReportTests : StartTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_victory_is_paid_after_the_next_start_if_the_server_was_out_of_reach(bool isKilled)
    {
        using var device = new Device();
        using var game = StartGame(token: "winner", device: new SameFolder(device.DataFolder));
        AnswerFirstQuestions(game);
        var start = game.Send(new StartMissionRequest("moonlit_meadow_1") { TeamIndex = 0, GroupIndex = 0 });
        var gold = Gold();

        Server.Faults.Inject(FaultKind.Break, "mission/end", times: 1000);
        using (game.World.Enter())
            game.World.Service<VictoryReport>().Send(new(start.MissionInstanceId, 0) { ProofOfWork = new([new(0) { DebugCheat = new("Victory") }]) });
        game.Pass(3);
        Assert.Equal(gold, Gold());

        Server.Faults.Clear();
        if (!isKilled)
        {
            using (game.World.Enter()) ChromeManager.Instance.RestartApp("Loading...");
            game.Until(() => Gold() > gold, "the rewards");
            return;
        }
        game.Dispose();
        using var again = StartGame(token: "winner", device: new SameFolder(device.DataFolder));
        again.Until(() => StartupManager.Instance.IsStartupCompleted, "the start");
        Assert.True(Gold() > gold);
        // The server has the report now.
        using (again.World.Enter()) Assert.Null(again.World.Service<VictoryReport>().Repeat());
    }

    /// <summary>The restart drops the report, which is sent again.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void The_game_starts_although_other_devices_sign_in_while_a_victory_is_reported_again(int times)
    {
        using var device = new Device();
        using (var game = StartGame(token: "winner", device: new SameFolder(device.DataFolder)))
        {
            AnswerFirstQuestions(game);
            Server.Faults.Inject(FaultKind.Break, "mission/end", times: 1000);
            using (game.World.Enter()) game.World.Service<VictoryReport>().Send(new("", 0));
            game.Pass(1);
        }
        Server.Faults.Clear();
        var fault = Server.Faults.Inject(ErrorReason.RefreshSession, "mission/end", times);
        using var again = StartGame(token: "winner", device: new SameFolder(device.DataFolder));
        // One message can stand for two refusals.
        again.Until(() =>
        {
            if (again.Driver.Shows("OK")) again.Driver.Press("OK");
            return SceneManager.Instance.CurrentScene == Scene.MainMenu && ThriftServer.Instance.IsAuthenticated;
        }, "the main menu");
        Assert.Equal(times, fault.Hits);
    }

    private long Gold() => Server.Query(state => state.FindByName(ProfileManager.Player.BasicInfo!.Display)!.AmountOf("gold"));
}
