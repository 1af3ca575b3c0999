using System.Collections;
using System.Globalization;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Measures and wastes memory, to see how the game behaves when there is little left.</summary>
public sealed class DebugMemoryCategory : DebugCategory
{
    private const string CrashRecord = "crashMeHighScore", CrashBestRecord = "crashMeHighHighScore";

    private const int LeakedCards = 100, TextureSize = 256, Megabyte = 1 << 20;

    /// <summary>Seconds in which the game notices that memory is short, once.</summary>
    private const double ShortestCheck = 3;

    /// <summary>The memory that stays free, since a desktop would come to a halt without it.</summary>
    private const long Reserve = 1L << 30;

    public override DebugCategoryOrder Order => DebugCategoryOrder.Memory;

    protected override void SetupLayout()
    {
        var memory = MemoryLogger.Instance;
        AddCategoryButton("Memory");
        AddIntegerPreferenceToggleButton("Heap MemStats", MemoryLogger.HeapStatsKey);
        AddIntegerPreferenceToggleButton("ALL MemStats", MemoryLogger.AllStatsKey);
        AddButtonsRow(("Print MemStats", () => memory.LogMemStats("Print MemStats")), ("Print TexDiff", memory.LogMemDiff));
        AddButton("Mem Size", ShowMemorySize);
        AddButton("Reload Config", ReloadConfig);
        AddButton($"Crash Me ({Read(CrashRecord) / Megabyte}MB, {Read(CrashBestRecord) / Megabyte}MB)", button => Screen.StartRoutine(CrashMe(button)));
        AddButton("Ping Server", static () => new ProfileFetchRequest(ProfileManager.Player.BasicInfo!.GamerId));
        AddLabel("Low Memory in X seconds for Y seconds (X/Y)");
        AddButtonsRow([.. new[] { (3, 5), (3, 20), (20, 5), (20, 20) }.Select(times =>
            ($"{times.Item1}/{times.Item2}", (Action)(() => memory.SimulateLowMemory(times.Item1, times.Item2))))]);
        AddLabel("Low Memory in X seconds (single frame)");
        AddButtonsRow(("3", () => memory.SimulateLowMemory(3, ShortestCheck)), ("20", () => memory.SimulateLowMemory(20, ShortestCheck)));
        AddButton("Leak 100 Hero Cards", () => Leak<HeroCard>((card, random) =>
            card.Setup(Profile.Hero.TempHero(ConfigManager.Data, ConfigManager.Data.Heroes.GetAt(random.Next(ConfigManager.Data.Heroes.Count)).Key, xp: 0,
                level: 0, awakeningLevel: 0, skin: null), card, showScrim: false, showSkin: true)));
        AddButton("Leak 100 Catalyst Cards", () => Leak<CatalystCard>(static (card, random) =>
            card.Setup(ConfigManager.Data.Catalysts.GetAt(random.Next(ConfigManager.Data.Catalysts.Count)).Value, card, amount: 1, requiredAmount: 2,
                showScrim: false)));
        AddButton("Leak Texture per frame", LeakForever);
        AddButton("Thrash MainMenu/ActivityMap scene loading", static () =>
        {
            SceneManager.Instance.StartRoutine(SceneManager.Instance.ThrashScenes());
            ModalManager.Instance.PopModal();
        });
    }

    private static StoredSettings Settings => World.Current.Service<StoredSettings>();

    private static long Read(string record) => long.TryParse(Settings.GetText(record), CultureInfo.InvariantCulture, out var bytes) ? bytes : 0;

    private static void Write(string record, long bytes) => Settings.Set(record, bytes.ToString(CultureInfo.InvariantCulture));

    private static bool HasMemoryLeft => GC.GetGCMemoryInfo() is var memory && memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes > Reserve;

    private static void ShowMemorySize(DarkenButton button)
    {
        GC.Collect();
        var text = string.Create(CultureInfo.InvariantCulture,
            $"Mem Size (mono: {GC.GetTotalMemory(false) / (double)Megabyte:n1}MB / {GC.GetGCMemoryInfo().HeapSizeBytes / (double)Megabyte:n1}MB)");
        SetText(button, text);
        MemoryLogger.Instance.LogMemStats("Debug");
    }

    /// <summary>Loads the current configuration again, and tells everybody about it.</summary>
    private static IEnumerator ReloadConfig()
    {
        using var blocked = BlockableEventSystem.Instance.ModalInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(0, "");
        try { yield return ConfigManager.Instance.Init(ConfigManager.Path!, ConfigManager.Version, ProfileManager.Player.TestBuckets ?? []); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
        ProfileManager.Instance.ApplyUpdate(new());
        ConfigManager.Instance.AnnounceChange();
    }

    /// <summary>Takes more and more memory, and keeps a record of it, until the page closes or only the reserve is left.</summary>
    private static IEnumerator CrashMe(DarkenButton button)
    {
        GC.Collect();
        List<byte[]> blocks = [];
        var (total, best) = (0L, Read(CrashBestRecord));
        while (HasMemoryLeft)
        {
            // Small steps where the last attempt has ended, for an exact record.
            var size = best > 0 && total > best - 100L * Megabyte ? Megabyte : 10 * Megabyte;
            var block = new byte[size];
            // The system only provides memory that is used.
            Array.Fill(block, (byte)1);
            blocks.Add(block);
            total += size;
            if (total > best) Write(CrashBestRecord, total);
            Write(CrashRecord, total);
            Settings.Save();
            World.Current.Log.Info($"crashme reached {total}");
            SetText(button, $"{total / Megabyte}MB");
            yield return null;
        }
        GC.KeepAlive(blocks);
    }

    /// <summary>Keeps a new picture each frame, until the page closes or only the reserve is left.</summary>
    private static IEnumerator LeakForever()
    {
        List<byte[]> textures = [];
        while (HasMemoryLeft)
        {
            var texture = new byte[TextureSize * TextureSize * 4];
            Array.Fill(texture, byte.MaxValue);
            textures.Add(texture);
            yield return null;
        }
    }

    /// <summary>Creates cards that nothing removes before the page closes.</summary>
    private void Leak<T>(Action<T, Random> setup) where T : ItemCard
    {
        for (var i = 0; i < LeakedCards; i++)
        {
            var card = ChromeManager.Instance.Cards.MakeCard<T>();
            card.Object.SetParent(Screen.Object);
            card.Object.Active = false;
            setup(card, Screen.World.Random);
        }
    }

    private static void SetText(DarkenButton button, string text) => button.Object.NeedBelow<Label>(inactiveToo: true).Text = text;
}
