using Microsoft.Data.Sqlite;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Ends the game or its server at random moments of purchases. It is slow, since each purchase needs a new start of both.</summary>
public sealed class InterruptedPurchaseTests : IDisposable
{
    private const string Gems = "gems";

    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-purchases-").FullName;

    private string File => Path.Combine(_folder, "players.db");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Every_paid_order_arrives_exactly_once()
    {
        const int Purchases = 15, MostFrames = 60;
        var random = new Random(34);
        long before;
        using (var server = Start())
        using (var game = Play(server)) before = game.AmountOf(Gems);

        for (var i = 0; i < Purchases; i++)
        {
            using var server = Start();
            using var game = Play(server);
            using var entered = game.World.Enter();
            var result = OffersManager.Instance.BuyOffer(ConfigManager.Data.GemOffers["gems_20"]);
            game.Driver.Until(() => result.Done || PopupManager.Instance.PopupController?.SceneModel is PurchasePopupModel, "the till");
            (PopupManager.Instance.PopupController?.SceneModel as PurchasePopupModel)?.Answer(PurchaseChoice.Buy);
            var frames = random.Next(MostFrames);
            game.Until(() => result.Done || frames-- <= 0, "the moment to leave");
            // Every other time, the server ends first.
            if (i % 2 == 0) server.Dispose();
        }

        using (var server = Start())
        using (var game = Play(server))
        {
            using var entered = game.World.Enter();
            game.Until(() => StoreManager.Instance.IsStartupCompleted && Count("orders WHERE consumed = 0") == 0, "the last orders");
            Assert.InRange(Count("orders"), 1, Purchases);
            Assert.Equal(before + 20 * Count("orders"), game.AmountOf(Gems));
        }
    }

    private GameServer Start() => GameServer.Start(TestContent.Options with { Players = File });

    /// <summary>Starts the game on the same device.</summary>
    private TestGame Play(GameServer server)
    {
        var game = new TestGame(server);
        using var entered = game.World.Enter();
        game.World.Provide<Device>(new SameFolder(_folder));
        AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken("buyer");
        GameParts.AddTo(game.World);
        game.SignIn();
        ChromeManager.Instantiate();
        StoreManager.Instantiate();
        return game;
    }

    private long Count(string rows)
    {
        using var connection = new SqliteConnection($"Data Source={File};Pooling=False;Mode=ReadOnly");
        connection.Open();
        using var command = new SqliteCommand($"SELECT count(*) FROM {rows}", connection);
        return (long)command.ExecuteScalar()!;
    }

    private sealed class SameFolder(string folder) : Device
    {
        public override string DataFolder => folder;
    }
}
