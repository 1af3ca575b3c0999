using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Vantorial.Engine.Tests.Services;

public sealed class BundleTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;
    private readonly BundleCache _cache;

    public BundleTests() => _cache = _world.Service<BundleCache>();

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Packs a bundle with a picture of that width, and a card that shows it on one of the game's panels.</summary>
    private byte[] Pack(int width)
    {
        Write("pictures/moth.svg",
            $"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='10'><rect width='{width}' height='10' fill='#fa0'/></svg>");
        Write("templates/card.xml", "<Template><Image picture='pictures/moth'><Image id='panel' picture='pictures/ui/panel'/></Image></Template>");
        Write("templates/torn.xml", "<Template><Image pictur='pictures/moth'/></Template>");
        return BundleFile.Pack(_folder, ["pictures/moth.svg", "templates/torn.xml", "templates/card.xml"]);

        void Write(string path, string text)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, path))!);
            File.WriteAllText(Path.Combine(_folder, path), text);
        }
    }

    private string Ship(byte[] packed, string name = "moths.bin")
    {
        var file = Path.Combine(_folder, name);
        File.WriteAllBytes(file, packed);
        return file;
    }

    private static void Wait(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(condition, 60_000));

    private AssetBundle Load(string address, byte[] packed)
    {
        var load = _cache.Load(address, BundleFile.Checksum(packed));
        Wait(() => load.Done);
        Assert.Null(load.Error);
        return load.Bundle!;
    }

    private static T? Load<T>(AssetBundle bundle, string path) where T : class
    {
        var load = bundle.Load<T>(path);
        Wait(() => load.Done);
        return load.Asset;
    }

    [Fact]
    public void A_bundle_is_downloaded_once_and_then_cached()
    {
        var packed = Pack(20);
        using var server = new SingleResponseServer(SingleResponseServer.Head(200, packed.Length), packed[..100], packed[100..]);
        var address = server.Address.ToString();
        var load = _cache.Load(address, BundleFile.Checksum(packed));
        server.GoOn();
        Wait(() => load.Progress > 0);
        Assert.Equal((100.0 / packed.Length, false, false), (load.Progress, load.Done, _cache.Has(address)));
        server.GoOn();
        Wait(() => load.Done);
        Assert.Equal((1, null, true), (load.Progress, load.Error, _cache.Has(address)));

        // The server answers only once.
        Assert.Equal(20, Load<Picture>(Load(address, packed), "pictures/moth")!.Size.X);
    }

    [Fact]
    public void Missing_assets_are_null_and_damaged_ones_are_logged()
    {
        var errors = new List<string>();
        _world.Log.Written += (_, text) => errors.Add(text);
        var packed = Pack(20);
        var bundle = Load(Ship(packed), packed);
        Assert.Null(Load<Picture>(bundle, "pictures/title"));
        Assert.Null(Load<SoundClip>(bundle, "pictures/moth"));
        Assert.Null(Load<SceneObject>(bundle, "pictures/moth"));
        Assert.Null(Load<Label>(bundle, "templates/card"));
        Assert.Empty(errors);
        Assert.Null(Load<SceneObject>(bundle, "templates/torn"));
        Assert.Contains("templates/torn", Assert.Single(errors));
    }

    [Fact]
    public void Templates_use_their_bundles_pictures_even_after_it_is_unloaded()
    {
        var (small, large) = (Pack(20), Pack(40));
        var (old, fresh) = (Load(Ship(small, "old.bin"), small), Load(Ship(large, "new.bin"), large));
        var original = Load<Image>(old, "templates/card")!;
        Assert.Equal((20, 40), (original.Picture!.Size.X, Load<Image>(fresh, "templates/card")!.Picture!.Size.X));
        Assert.Same(_world.Service<Assets>().Get<Picture>("pictures/ui/panel"), original.Object.Find("panel")!.Get<Image>()!.Picture);
        Assert.Null(_world.Find("panel"));

        var copy = original.Object.Copy(_world.PersistentScene.Root);
        old.Unload();
        _world.Run();
        Assert.False(original.IsAlive());
        Assert.Equal(20, copy.Get<Image>()!.Picture!.Size.X);
        Assert.Throws<InvalidOperationException>(() => old.Load<Picture>("pictures/moth"));
    }

    [Fact]
    public void A_damaged_bundle_is_rejected_and_a_new_version_replaces_the_old()
    {
        var (small, large) = (Pack(20), Pack(40));
        var file = Ship(small);
        var damaged = _cache.Load(file, BundleFile.Checksum(large));
        Wait(() => damaged.Done);
        Assert.Null(damaged.Bundle);
        Assert.Contains("checksum", damaged.Error);
        Assert.False(_cache.Has(file));

        Load(file, small).Unload();
        Ship(large);
        Assert.Equal(40, Load<Picture>(Load(file, large), "pictures/moth")!.Size.X);
    }

    [Fact]
    public void Clearing_the_cache_keeps_bundles_in_use()
    {
        var packed = Pack(20);
        var (kept, unloaded) = (Ship(packed, "kept.bin"), Ship(packed, "gone.bin"));
        var bundle = Load(kept, packed);
        Load(unloaded, packed).Unload();
        Assert.True(_cache.Clear());
        Assert.Equal((true, false), (_cache.Has(kept), _cache.Has(unloaded)));
        Assert.NotNull(Load<Picture>(bundle, "pictures/moth"));
    }

    [Fact]
    public void Bundles_that_nobody_uses_for_a_week_are_deleted()
    {
        var packed = Pack(20);
        var (used, unused) = (Ship(packed, "used.bin"), Ship(packed, "unused.bin"));
        foreach (var file in new[] { used, unused }) Load(file, packed).Unload();
        PassDays(5);
        Load(used, packed).Unload();
        PassDays(5);
        // The first load after a start deletes old bundles.
        using var entered = _world.Enter();
        using var load = new BundleCache().Load(Ship(packed, "new.bin"), BundleFile.Checksum(packed));
        Wait(() => load.Done);
        Assert.Equal((true, false), (_cache.Has(used), _cache.Has(unused)));

        void PassDays(int days)
        {
            foreach (var kept in Directory.GetDirectories(Path.Combine(_world.Service<Device>().CacheFolder, "bundles")))
                Directory.SetLastWriteTimeUtc(kept, Directory.GetLastWriteTimeUtc(kept).AddDays(-days));
        }
    }

    [Fact]
    public void A_bundle_cannot_write_outside_of_its_folder()
    {
        Directory.CreateDirectory(Path.Combine(_folder, "in"));
        File.WriteAllText(Path.Combine(_folder, "out.txt"), "out");
        var packed = BundleFile.Pack(Path.Combine(_folder, "in"), ["../out.txt"]);
        var load = _cache.Load(Ship(packed), BundleFile.Checksum(packed));
        Wait(() => load.Done);
        Assert.Null(load.Bundle);
        Assert.NotNull(load.Error);
    }

    [Fact]
    public void A_small_bundle_cannot_fill_the_disk()
    {
        File.WriteAllBytes(Path.Combine(_folder, "zeros.bin"), new byte[2 << 20]);
        foreach (var packed in new[] { BundleFile.Pack(_folder, ["zeros.bin"]), PackOneFileManyTimes() })
        {
            var load = _cache.Load(Ship(packed), BundleFile.Checksum(packed));
            Wait(() => load.Done);
            Assert.Contains("too many bytes", load.Error);
            Assert.Empty(Directory.EnumerateFileSystemEntries(Path.Combine(_world.Service<Device>().CacheFolder, "bundles")));
        }
    }

    /// <summary>Creates an archive whose entries share 100 kB of uncompressed data, and declare a size of 0.</summary>
    private static byte[] PackOneFileManyTimes()
    {
        const int times = 60, entrySize = 48, endSize = 22;
        var stream = new MemoryStream();
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        using (var file = archive.CreateEntry("00", CompressionLevel.NoCompression).Open()) file.Write(new byte[100_000]);
        var packed = stream.ToArray();
        var (data, entry, end) = (packed[..^(entrySize + endSize)], packed[^(entrySize + endSize)..^endSize], packed[^endSize..]);
        BinaryPrimitives.WriteInt32LittleEndian(entry.AsSpan(24), 0);
        BinaryPrimitives.WriteInt16LittleEndian(end.AsSpan(8), times);
        BinaryPrimitives.WriteInt16LittleEndian(end.AsSpan(10), times);
        BinaryPrimitives.WriteInt32LittleEndian(end.AsSpan(12), times * entrySize);
        return [.. data, .. Enumerable.Range(10, times).SelectMany(name => entry[..^2].Concat(Encoding.ASCII.GetBytes($"{name}"))), .. end];
    }
}
