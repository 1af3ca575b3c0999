using QV;
using Vantorial.Engine;

namespace Vantorial.Desktop.Tests;

[Collection("Console")]
public sealed class LocalServerTests
{
    private sealed class Machine(string folder) : Device
    {
        public override string DataFolder => folder;
    }

    [Fact]
    public void The_built_in_server_keeps_the_player_between_runs()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-player-").FullName;
        try
        {
            var first = SignIn(folder);
            Assert.NotEmpty(first);
            Assert.Equal(first, SignIn(folder));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Fact]
    public void Team_edits_made_just_before_the_window_closes_are_kept()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-player-").FullName;
        try
        {
            SignIn(folder, static host =>
            {
                TeamUtil.Instance.SetTeamDisplay(0, 0, "Lantern Crew");
                host.Close();
            });
            SignIn(folder, static _ => Assert.Equal("Lantern Crew", TeamUtil.Instance.GetTeam(0, 0).Display));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Fact]
    public void A_server_that_cannot_save_names_the_folder_and_is_started_again_on_retry()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-player-").FullName;
        try
        {
            var obstacle = Directory.CreateDirectory(Path.Combine(folder, "players.db"));
            using var host = Open(folder);
            LocalizationManager.ActiveLanguage = "German";
            var session = ThriftServer.Instance.StartRoutine(ThriftServer.Instance.InitSession());
            Run(host, () => PopupManager.Instance.PopupController is not null);
            var popup = Assert.IsType<AlertViewPopupModel>(PopupManager.Instance.PopupController?.SceneModel);
            Assert.Equal("Spiel nicht gespeichert", popup.HeaderText);
            Assert.Contains(folder, popup.BodyText);
            Assert.False(session.Ended);
            obstacle.Delete();
            popup.ButtonInfo[0].OnClickAction!(null);
            Run(host, () => session.Ended);
            Assert.True(ThriftServer.Instance.IsAuthenticated);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    /// <summary>Otherwise the player would get a new account.</summary>
    [Fact]
    public void The_game_ends_if_the_key_to_the_account_can_not_be_read()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-player-").FullName;
        try
        {
            // Nobody can read a folder like a file.
            var key = Directory.CreateDirectory(Path.Combine(folder, "device.json")).FullName;
            using var host = Open(folder);
            var quitting = new Counting();
            host.World.Provide<Quitting>(quitting);
            host.LoadFirstScene();
            Run(host, () => quitting.Count > 0);
            Assert.Equal(key, host.InaccessibleFile?.Path);
            Assert.StartsWith($"Das Spiel kann diese Datei nicht öffnen:\n{key}\n",
                InaccessibleFileText.Write(host.InaccessibleFile!, QV.Server.GameServer.ReadTexts("German")));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    private sealed class Counting : Quitting
    {
        public int Count { get; private set; }
        public override void Quit(bool failed) => Count++;
    }

    [Theory]
    [InlineData("https://example.org/", true)]
    [InlineData("http://127.0.0.1:8080", false)]
    public void Only_one_game_runs_for_players_of_other_servers_too(string server, bool isGame)
    {
        Assert.True(Options.TryParse(["--server", server], out var options, out _));
        Assert.Equal(isGame, options.IsGame);
    }

    [Theory]
    [InlineData("https://example.org/", true)]
    [InlineData("http://127.0.0.1:8080", true)]
    [InlineData("http://example.org/", false)]
    [InlineData("example.org", false)]
    public void Other_servers_need_a_secure_address(string address, bool isFine) =>
        Assert.Equal(isFine, Options.TryParse(["--server", address], out _, out _));

    [Fact]
    public void The_server_chosen_in_safe_mode_is_used()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-player-").FullName;
        try
        {
            using (Open(folder)) ServerAddress.Chosen = new("https://example.org/");
            using (Open(folder)) Assert.Equal("https://example.org/api/x", ServerAddress.Current.ForApi("x").AbsoluteUri);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    private static string SignIn(string folder, Action<GameHost>? play = null)
    {
        using var host = Open(folder);
        var session = ThriftServer.Instance.StartRoutine(ThriftServer.Instance.InitSession());
        Run(host, () => session.Ended);
        play?.Invoke(host);
        return ProfileManager.Player.BasicInfo!.GamerId;
    }

    private static GameHost Open(string folder) => new(new SystemTime(), new Options(), world => world.Provide<Device>(new Machine(folder)));

    private static void Run(GameHost host, Func<bool> until)
    {
        for (var end = DateTime.UtcNow.AddSeconds(30); !until() && DateTime.UtcNow < end; Thread.Sleep(1))
        {
            host.World.Step();
            host.World.EndFrame();
        }
    }
}
