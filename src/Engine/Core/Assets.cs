using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantorial.Engine;

/// <summary>
/// Loads and caches the game's files, by path below <c>content/</c> without extension:
/// <c>Get&lt;Picture&gt;("pictures/ui/panel")</c>. Each asset type needs a reader, added with <see cref="Register{T}"/>.
/// </summary>
public sealed class Assets : IDisposable
{
    /// <summary>After this time, assets return to the cache even if the collection hasn't ended.</summary>
    private static readonly TimeSpan MaxCollectionTime = TimeSpan.FromSeconds(10);

    /// <summary>With the default match type, patterns that contain ".*" find nothing under Wine 8.</summary>
    private static readonly EnumerationOptions SimplePattern = new() { MatchType = MatchType.Simple, AttributesToSkip = 0, IgnoreInaccessible = false };

    private readonly ConcurrentDictionary<Type, Func<Assets, string, object>> _readers;
    private readonly ConcurrentDictionary<(Type, string), Lazy<object>> _loaded = new();

    /// <summary>The assets that a collection may free. Those still in use return to the cache afterwards.</summary>
    private readonly ConcurrentDictionary<(Type, string), WeakReference<object>> _releasing = new();

    /// <summary>The assets that were loaded ahead of their first use.</summary>
    private readonly ConcurrentDictionary<(Type, string), Lazy<object>> _ahead = new();

    private readonly Assets? _others;

    /// <summary>The <c>content/</c> folder: next to the program, or in a parent folder during development.</summary>
    public string Folder { get; set; }

    public Assets() => (_readers, Folder) = (new(), FindFolder());

    /// <summary>Reads the folder of a bundle, and falls back to the given assets for files that it lacks.</summary>
    public Assets(string folder, Assets others) => (_readers, _others, Folder) = (others._readers, others, folder);

    /// <summary>Whether the files belong to a bundle, which may come from any server.</summary>
    internal bool AreDownloaded => _others is not null;

    public void Register<T>(Func<Assets, string, T> read) where T : class => _readers.TryAdd(typeof(T), (assets, path) => read(assets, path));

    /// <summary>Returns the asset, loading it on first use. Thread-safe.</summary>
    public T Get<T>(string path) where T : class => (T)Get(typeof(T), path);

    public object Get(Type kind, string path)
    {
        if (!_readers.TryGetValue(kind, out var read)) throw new InvalidOperationException($"there is no reader for the asset type {kind.Name}");
        if (_others is not null && !Has(path)) return _others.Get(kind, path);
        return _loaded.GetOrAdd((kind, path), key => _ahead.TryRemove(key, out var ready) ? ready
            : new Lazy<object>(() => _releasing.TryGetValue(key, out var asset) && asset.TryGetTarget(out var used) ? used : read(this, key.Item2))).Value;
    }

    /// <summary>
    /// Loads an asset that <see cref="Get{T}"/> will probably need, and returns it. Returns null if it doesn't exist or is in use already.
    /// </summary>
    public object? LoadAhead(Type kind, string path) => _loaded.ContainsKey((kind, path)) || !_readers.TryGetValue(kind, out var read) || !Has(path) ? null
        : _ahead.GetOrAdd((kind, path), key => new Lazy<object>(() => read(this, key.Item2))).Value;

    /// <summary>Frees what was loaded ahead and not needed.</summary>
    public void ForgetAhead() => _ahead.Clear();

    /// <summary>Whether a file or folder of that name exists. Does not load it.</summary>
    public bool Exists(string path) => Has(path) || _others?.Exists(path) == true;

    /// <summary>Like <see cref="Exists"/>, but without the fallback assets.</summary>
    internal bool Has(string path)
    {
        var full = Path.GetFullPath(Path.Combine(Folder, path));
        return full.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && (Directory.Exists(full)
                || (Directory.Exists(Path.GetDirectoryName(full))
                    && Directory.EnumerateFiles(Path.GetDirectoryName(full)!, $"{Path.GetFileName(full)}.*", SimplePattern).Any()));
    }

    /// <summary>Returns the paths of all files, in the form that <see cref="Get{T}"/> takes.</summary>
    public IEnumerable<string> All() =>
        Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories).Select(file => Path.ChangeExtension(Path.GetRelativePath(Folder, file), null));

    public bool CanRead(Type kind) => _readers.ContainsKey(kind);

    /// <summary>Returns the asset type of that name, or null.</summary>
    public Type? FindKind(string name) => _readers.Keys.FirstOrDefault(kind => kind.Name == name);

    /// <summary>The assets in the cache, without those that were only loaded ahead.</summary>
    public IEnumerable<(Type Kind, string Path)> Loaded => _loaded.Where(static asset => asset.Value.IsValueCreated).Select(static asset => asset.Key);

    /// <summary>Returns the full path of the file, or null if it doesn't exist or lies outside the content folder.</summary>
    public string? FindFile(string path)
    {
        var full = Path.GetFullPath(Path.Combine(Folder, path));
        return full.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(full) ? full : _others?.FindFile(path);
    }

    public string NeedFile(string path) => FindFile(path) ?? throw new FileNotFoundException($"there is no content/{path}");

    /// <summary>
    /// Removes unreferenced assets from the cache and frees their memory. The garbage collection runs in the background,
    /// since it would block the game for longer than a frame.
    /// </summary>
    public Work<bool> ReleaseUnused()
    {
        MoveToWeakReferences();
        return World.Current.Service<Workers>().Run(() =>
        {
            CollectGarbage();
            foreach (var (key, asset) in _releasing)
            {
                if (asset.TryGetTarget(out var used)) _loaded.TryAdd(key, new Lazy<object>(used));
                _releasing.TryRemove(key, out _);
            }
        });
    }

    /// <summary>Clears the cache. References that callers hold stay valid.</summary>
    internal void ForgetAll() => _loaded.Clear();

    /// <summary>A separate method, so that no local variable on the stack keeps an asset alive during the collection.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void MoveToWeakReferences()
    {
        foreach (var (key, asset) in _loaded)
        {
            if (!asset.IsValueCreated) continue;
            _releasing[key] = new(asset.Value);
            _loaded.TryRemove(key, out _);
        }
    }

    /// <summary>Waits until a full collection has ended, without blocking other threads meanwhile.</summary>
    private static void CollectGarbage()
    {
        var previous = FullCollections();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        for (var started = Stopwatch.GetTimestamp(); FullCollections() == previous && Stopwatch.GetElapsedTime(started) < MaxCollectionTime;) Thread.Sleep(1);

        static long FullCollections() => GC.GetGCMemoryInfo(GCKind.Background).Index + GC.GetGCMemoryInfo(GCKind.FullBlocking).Index;
    }

    public void Dispose()
    {
        foreach (var asset in _loaded.Values)
            if (asset.IsValueCreated) (asset.Value as IDisposable)?.Dispose();
    }

    private static string FindFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "pictures"))) return Path.Combine(folder.FullName, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
