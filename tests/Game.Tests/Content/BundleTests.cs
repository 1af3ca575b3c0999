using System.Diagnostics;
using System.Runtime.CompilerServices;
using QV.Config;
using Vantorial.Engine;
using Vantorial.Tests;
using World = Vantorial.Engine.World;

namespace QV.Tests;

public sealed class BundleTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("vantorial-bundles-").FullName;
    private readonly TestGame _game = TestGame.Start();
    private readonly IDisposable _entered;

    private static BundleManager Bundles => BundleManager.Instance;

    public BundleTests()
    {
        _entered = _game.World.Enter();
        (ConfigManager.Data.AndroidBundles, ConfigManager.Data.BundlePaths) = ([], new("", $"{_folder}/"));
    }

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Users_of_a_bundle_share_it_and_the_last_one_releases_it()
    {
        Ship("paint");
        Ship("moths", needs: "paint");
        var (one, other) = (new AssetLoader("one"), new AssetLoader("other"));
        foreach (var loader in new[] { one, other }) loader.AddSync<Picture>("moths", "pictures/moths", AssetType.Image);
        var waiting = NetworkStatusManager.Instance.StartRoutine(one.WaitForLoad());
        _game.Until(() => waiting.Ended, "the moths");
        Assert.Equal(12, one.GetSync<Picture>("pictures/moths")!.Size.X);
        Assert.Same(one.GetSync<Picture>("pictures/moths"), other.GetSync<Picture>("pictures/moths"));
        Assert.Throws<AssetLoadException>(() => one.AddSync<Picture>("", "pictures/title", AssetType.Image));
        Assert.Throws<AssetLoadException>(() => one.GetSync<SoundClip>("pictures/moths"));

        one.ReleaseAll();
        Assert.Equal(2, Bundles.BundleRequestCount);
        Bundles.PrintStateOfManager();
        Assert.Matches(@"Bundles:\n \(D\|1\) moths.*\n \(D\|1\) paint.*\nAssets:(\n.*)*\(D N 1\) \| moths.* \| pictures/moths \(.*Picture\)", _game.Log[^1]);
        other.ReleaseAll();
        // It stays cached for the next screen until the memory is needed.
        Assert.Equal(2, Bundles.BundleRequestCount);
        Bundles.PurgeCache();
        Assert.Equal(0, Bundles.BundleRequestCount);
    }

    [Fact]
    public void A_banner_holds_what_its_message_needs_for_as_long_as_it_is_there()
    {
        Ship("moths");
        ConfigManager.Data.Assets["moths"] = new() { AssetId = "moths", BundleId = "moths", AssetPath = "pictures/moths" };
        ConfigManager.Data.PopupMessages["news"] = new() { PopupMessageId = "news", AssetId = "moths" };
        var banner = new SceneObject("banner", _game.World.PersistentScene.Root, layout: true);
        banner.Add<DarkenButton>();
        var button = banner.Add(new PresentPopupMessageButton { PopupMessageId = "news" });
        for (var time = 0; time < 2; time++) button.Setup(null, null, banner.GetOrAdd<LiteralTemplateSource>());
        var visitor = Bundles.GetBundle("moths");
        _game.Until(() => visitor.Done, "the moths");
        visitor.Release();
        Assert.Equal(1, Bundles.BundleRequestCount);
        banner.Destroy();
        _game.Until(() => Bundles.BundleRequestCount == 0, "the message to be let go");
    }

    [Fact]
    public void Assets_that_are_not_released_are_reported()
    {
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Forget(string name) => new AssetLoader(name).AddSync<Picture>("", "pictures/title", AssetType.Image);

        Forget("careless");
        Forget("");
        GC.Collect();
        GC.WaitForPendingFinalizers();
        lock (_game.Log)
            foreach (var name in new[] { "careless", "untitled" })
                Assert.Contains($"Warning: AssetLoader ({name}) ReleaseAll needs to be explicitly called!", _game.Log);
    }

    [Fact]
    public void A_bundle_that_does_not_arrive_is_fetched_again_and_then_when_the_player_says_so()
    {
        Ship("moths");
        File.Move(Path.Combine(_folder, "moths.bin"), Path.Combine(_folder, "away"));
        var moth = Bundles.GetAsset<Picture>("moths", "pictures/moths", AssetType.Image);
        for (var i = 0; !NetworkStatusManager.Instance.HasPendingErrors && i < 5000; i++)
        {
            _game.Pass(0.05);
            Thread.Sleep(1);
        }
        Assert.Equal(3, _game.Log.Count(line => line.Contains("downloading asset bundle moths")));
        Assert.True(NetworkStatusManager.Instance.HasPendingErrors);

        File.Move(Path.Combine(_folder, "away"), Path.Combine(_folder, "moths.bin"));
        NetworkStatusManager.Instance.ClearAllTicketsAndReset();
        _game.Until(() => moth.Done, "the moth");
        Assert.NotNull(moth.Asset);
    }

    [Fact]
    public void A_slow_download_goes_on_as_long_as_something_arrives()
    {
        var packed = Ship("moths");
        using var server = new SingleResponseServer(SingleResponseServer.Head(200, packed.Length), packed[..100], packed[100..]);
        ConfigManager.Data.BundlePaths = new("", $"{server.Address}/");
        var moths = Bundles.GetBundle("moths");
        _game.Pass(4);
        server.GoOn();
        _game.Until(() => moths.Progress > 0, "the first part");
        _game.Pass(4);
        server.GoOn();
        _game.Until(() => moths.Done, "the rest");
    }

    [Fact]
    public void A_download_survives_a_restart_of_the_game()
    {
        Ship("moths");
        var moths = Bundles.GetBundle("moths");
        Assert.False(moths.Done);
        _game.Transport.Restart();
        _game.Until(() => moths.Done, "the moths");
    }

    [Fact]
    public void Two_versions_of_a_bundle_live_side_by_side_until_the_last_screen_with_the_old_one_goes()
    {
        AssetRequest<Picture> Load()
        {
            var moth = Bundles.GetAsset<Picture>("moths", "pictures/moths", AssetType.Image);
            _game.Until(() => moth.Done, "the moth");
            return moth;
        }
        Ship("moths");
        var old = Load();
        Ship("moths", width: 20);
        var young = Load();
        Assert.Equal((12, 20), (old.Asset!.Size.X, young.Asset!.Size.X));
        old.Release(cachePromote: false);
        Assert.Equal(1, Bundles.BundleRequestCount);
    }

    [Fact]
    public void Files_of_bundles_cannot_use_controllers_managers_and_menus_of_scenes()
    {
        Write("templates/part.xml", "<Template><Object><and.AudioManager/></Object></Template>");
        Write("templates/screen.xml", """
            <Template>
              <Object>
                <and.SettingsSceneController/>
                <and.VipInfoModalController/>
                <NotificationManager/>
                <SceneMenu/>
                <Use template="part"/>
              </Object>
            </Template>
            """);
        using var world = new World(new ManualTime());
        using var entered = world.Enter();
        GameParts.AddTo(world);
        using var bundle = new Assets(_folder, world.Service<Assets>());
        // Most controllers also lack references that they require.
        var problems = ContentCheck.RunBundle(bundle).Where(static problem => problem.Message.Contains("files of bundles can't use"));
        Assert.Equal(["templates/part.xml:1", "templates/screen.xml:3", "templates/screen.xml:4", "templates/screen.xml:5", "templates/screen.xml:6"],
            problems.Select(static problem => $"{problem.File}:{problem.Line}").Distinct());
    }

    [Fact]
    public void Bundles_that_reach_the_same_ones_on_many_paths_load_quickly()
    {
        const int Count = 33;
        for (var i = 0; i < Count; i++) Ship($"{i}", i + 1 < Count ? [$"{i + 1}", $"{i + 1}"] : []);
        var time = Stopwatch.StartNew();
        var first = Bundles.GetBundle("0");
        _game.Until(() => first.Done, "all bundles");
        Assert.InRange(time.Elapsed.TotalSeconds, 0, 10);
    }

    [Theory]
    [InlineData("./", "a.bin", true)]
    [InlineData("https://bundles.example/", "a.bin", true)]
    [InlineData("http://localhost:81/", "a.bin", true)]
    [InlineData("http://bundles.example/", "a.bin", false)]
    [InlineData("http://127.0.0.1", "@bundles.example/a.bin", false)]
    [InlineData("/home/", "a.bin", false)]
    [InlineData("FILE:///home/", "a.bin", false)]
    [InlineData(@"\\bundles.example\share\", "a.bin", false)]
    public void Bundles_come_from_safe_addresses(string path, string file, bool isSafe)
    {
        var data = new Data { BundlePaths = new("", path), AndroidBundles = new() { ["a"] = new("a", file, 1, [], 1) } };
        Assert.Equal(isSafe, Record.Exception(() => BundleManager.CheckAddresses(data, "https://game.example/config/a.bin")) is null);
    }

    /// <summary>The game would end with a stack overflow.</summary>
    [Theory]
    [InlineData(3, -1, true)]
    [InlineData(3, 0, false)]
    [InlineData(1, 0, false)]
    [InlineData(9_999, -1, false)]
    public void Configurations_whose_bundles_need_each_other_without_end_are_refused(int count, int neededByLast, bool isAccepted)
    {
        var data = new Data { AndroidBundles = [] };
        for (var i = 0; i < count; i++)
            data.AndroidBundles[$"{i}"] = new($"{i}", $"{i}.bin", 1, i + 1 < count ? [$"{i + 1}"] : neededByLast < 0 ? [] : [$"{neededByLast}"], 1);
        Assert.Equal(isAccepted, Record.Exception(() => BundleManager.CheckDependencies(data)) is null);
    }

    private void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, path))!);
        File.WriteAllText(Path.Combine(_folder, path), text);
    }

    private byte[] Ship(string name, params List<string> needs) => Ship(name, 12, needs);

    private byte[] Ship(string name, int width, params List<string> needs)
    {
        Write($"{name}/pictures/{name}.svg",
            $"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='8'><rect width='12' height='8' fill='#fa0'/></svg>");
        var packed = BundleFile.Pack(Path.Combine(_folder, name), [$"pictures/{name}.svg"]);
        File.WriteAllBytes(Path.Combine(_folder, $"{name}.bin"), packed);
        ConfigManager.Data.AndroidBundles![name] = new(name, $"{name}.bin", BundleFile.Checksum(packed), needs, packed.Length);
        return packed;
    }
}
