using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests screens from bundles, from the download dialog to the finished screen.</summary>
public sealed class TourTests : ScreenTest
{
    private const string Place = "attic_of_stars";

    private static string File => Data.AndroidBundles![Place].Path;
    private static AlertViewPopupModel? Question => PopupManager.Instance.PopupController?.SceneModel as AlertViewPopupModel;

    [Fact]
    public void A_screen_in_a_bundle_is_downloaded_after_the_player_agrees()
    {
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, false);
        var arrival = Game.Server.Faults.Inject(FaultKind.StallHalfway, File);
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        Until(() => Question is not null, "the question");
        Assert.Equal($"This place is not here yet. It takes {BundleManager.FormatSizeString(Data.AndroidBundles![Place].Size)} to bring it.",
            Question!.BodyText);
        Driver.Pass(1);
        Assert.Equal(0, arrival.Hits);

        Question.ButtonInfo[0].OnClickAction!(null);
        Until(() => BundleManager.Instance.DownloadProgress > 0, "half of it");
        arrival.Release();
        Until(() => Sheets().Count > 10 && Sheets().TrueForAll(sheet => sheet.Picture is not null), "the stage");
        Assert.Null(BundleManager.Instance.DownloadProgress);

        // The second time it is already downloaded.
        SceneManager.Instance.PushScene(new ActivityMapModel());
        Settle();
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        Settle();
        Assert.Null(Question);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_download_needs_consent_unless_the_player_agrees_to_all(bool forGood)
    {
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        Until(() => Question is not null, "the first question");
        var first = Question!;
        first.CheckBoxInfo!.OnClickAction!(forGood);
        first.ButtonInfo[0].OnClickAction!(null);
        Until(() => forGood ? !SceneManager.Instance.ProcessingPendingSceneRecords : Question is { } next && next != first, "what follows");
        Assert.Equal((true, forGood), (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_on_the_tick_box_or_its_text_agrees_to_all_downloads(bool isOnText)
    {
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, false);
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        Until(() => Question is not null, "the question");
        Driver.Pass(1.5);
        var question = (AlertViewPopupController)PopupManager.Instance.PopupController!;
        World.Tap(isOnText ? question.CheckboxText.Object : question.Checkbox.Object);
        Driver.Pass(0.5);
        Assert.Equal((true, true), (question.Checkbox.IsChecked, BundleManager.Instance.AutomaticDownload));
    }

    [Fact]
    public void After_consent_to_all_bundles_are_downloaded_in_the_background()
    {
        var cache = World.Service<BundleCache>();
        Driver.Pass(3);
        Assert.DoesNotContain(Data.AndroidBundles!.Values, bundle => cache.Has(BundleManager.AddressOf(bundle)));
        BundleManager.Instance.InitialDialogShown = true;
        Until(() => Data.AndroidBundles!.Values.All(bundle => cache.Has(BundleManager.AddressOf(bundle))), "all bundles");
        Open(new DownloadableSceneModel(Place));
        Assert.Null(Question);
    }

    [Fact]
    public void Nothing_is_downloaded_in_the_background_without_permission()
    {
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, false);
        Driver.Pass(3);
        var cache = World.Service<BundleCache>();
        Assert.DoesNotContain(Data.AndroidBundles!.Values, bundle => cache.Has(BundleManager.AddressOf(bundle)));
    }

    [Fact]
    public void A_screen_takes_over_what_is_on_its_way_in_the_background()
    {
        var arrival = Game.Server.Faults.Inject(FaultKind.StallHalfway, File);
        BundleManager.Instance.InitialDialogShown = true;
        Until(() => arrival.Hits == 1, "the background");
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        Until(() => Game.Log.Exists(line => line.Contains("took over")), "the screen");
        arrival.Release();
        Settle();
        Assert.Equal(1, arrival.Hits);
        Assert.DoesNotContain(Game.Log, line => line.Contains("Error (1)"));
    }

    [Theory]
    [InlineData(FaultKind.Unavailable)]
    [InlineData(FaultKind.Break)]
    [InlineData(FaultKind.TruncateResponse)]
    [InlineData(FaultKind.CorruptResponse)]
    [InlineData(FaultKind.StallHalfway)]
    public void A_failed_download_is_retried(FaultKind kind)
    {
        BundleManager.Instance.AutomaticDownload = false;
        Data.AndroidDownloadSettings.ShowInitialDialog = false;
        Data.AndroidDownloadSettings.ShowOngoingDialog = false;
        var mishap = Game.Server.Faults.Inject(kind, File);
        SceneManager.Instance.PushScene(new DownloadableSceneModel(Place));
        if (kind == FaultKind.StallHalfway)
        {
            Until(() => BundleManager.Instance.DownloadProgress > 0, "half of it");
            // Driver.Pass would take real time, since it slows down while files are loading.
            Game.Pass(7);
        }
        Until(() => Sheets().Count > 10 && Sheets().TrueForAll(sheet => sheet.Picture is not null), "the stage");
        Assert.Equal(1, mishap.Hits);
        Assert.Single(Game.Log, line => line.Contains("downloading asset bundle"));
    }

    [Fact]
    public void Dependencies_are_downloaded_too_and_included_in_the_shown_size()
    {
        (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload) = (true, false);
        SceneManager.Instance.PushScene(new DownloadableSceneModel("winter_guest"));
        Until(() => Question is not null, "the question");
        Assert.Contains(BundleManager.FormatSizeString(Data.AndroidBundles!["winter_guest"].Size + Data.AndroidBundles["winter_square"].Size),
            Question!.BodyText);
        Question.ButtonInfo[0].OnClickAction!(null);
        Until(() => Sheets().Count > 5 && Sheets().TrueForAll(sheet => sheet.Picture is not null), "the stage");
        Assert.NotNull(SceneManager.Instance.SceneController!.SceneObject.NeedBelow<Figure>().Data);
    }

    [Fact]
    public void Bundles_are_downloaded_by_priority_and_after_their_dependencies()
    {
        foreach (var (id, priority) in new[] { ("posters", 0), ("interval", 3), ("winter_guest", 1), ("attic_of_stars", 2), ("thorn_garden", 5),
            ("winter_square", 4) })
            Data.Bundles[id].Priority = priority;
        BundlePreemptiveDownloader.Instance.ConfigChanged();
        BundleManager.Instance.InitialDialogShown = true;
        Until(() => Game.Log.Exists(line => line.Contains("PreemptiveDownloader: done")), "everything");
        var order = Game.Log.Where(line => line.Contains("PreemptiveDownloader: success"))
            .Select(line => Data.AndroidBundles!.Values.First(bundle => line.EndsWith(bundle.Path, StringComparison.Ordinal)).BundleId);
        Assert.Equal(["winter_square", "winter_guest", "attic_of_stars", "interval", "thorn_garden"], order);
    }

    [Fact]
    public void Music_from_a_bundle_plays_until_the_screen_closes()
    {
        BundleManager.Instance.InitialDialogShown = true;
        Open(new DownloadableSceneModel("interval"));
        Assert.Equal("interval", AudioManager.Instance.CurrentMusicAssetId);
        Open(new MainMenuSceneModel());
        Assert.Equal(Data.Settings.GameBackgroundMusicId, AudioManager.Instance.CurrentMusicAssetId);
    }

    [Theory]
    [InlineData(9, 10, false, false, false)]
    [InlineData(9, 10, true, false, true)]
    [InlineData(10, 10, false, true, true)]
    [InlineData(50, 0, false, false, false)]
    public void Players_above_a_rank_have_agreed_to_downloads_by_default(int rank, int threshold, bool isUsual, bool knows, bool agrees)
    {
        BundleManager.ForgetContentChoices();
        (Me.Stats!.Level, Data.AndroidDownloadSettings.PlayerRankThreshold, Data.AndroidDownloadSettings.AutomaticDefault) = (rank, threshold, isUsual);
        World.Provide(new BundleManager());
        BundleManager.Instance.ConfigChanged(Data);
        Assert.Equal((knows, agrees), (BundleManager.Instance.InitialDialogShown, BundleManager.Instance.AutomaticDownload));
    }

    [Theory]
    [InlineData(5_000_000, "4.8MB")]
    [InlineData(100_000, "97.7KB")]
    [InlineData(126_976, "124.0KB")]
    [InlineData(126_977, "0.1MB")]
    [InlineData(3_221_225_472, "3.0GB")]
    public void Sizes_are_formatted_in_readable_units(long bytes, string text) => Assert.Equal(text, BundleManager.FormatSizeString(bytes));

    [Theory]
    [InlineData(1023, 1_048_575, false)]
    [InlineData(1022, 1_048_575, true)]
    public void Downloads_are_deleted_when_the_disk_is_nearly_full(int free, int needed, bool isShort)
    {
        World.Provide<Device>(new FullDisk(free));
        Data.StorageSettingsAndroid.MinAvailableCacheKiloBytes = needed;
        Assert.Equal(isShort, StorageManager.Instance.IsAvailableCacheInsufficient());
        StorageManager.Instance.CleanCacheIfNeeded();
        Assert.Equal(isShort, Game.Log.Exists(line => line.Contains("Cache cleared")));
    }

    private sealed class FullDisk(int megabytes) : Device
    {
        public override long FreeSpace => (long)megabytes << 20;
    }

    private static List<Image> Sheets() =>
        SceneManager.Instance.SceneController?.SceneObject.GetBelow<StageWindow>()?.Object.GetAllBelow<AsyncImage>()
            .ConvertAll(sheet => sheet.Object.Need<Image>()) ?? [];

    private void Until(Func<bool> condition, string what) => Driver.Until(() =>
    {
        if (!World.Service<Workers>().AreBusy) Driver.Pass(0.02);
        return condition();
    }, what);
}
