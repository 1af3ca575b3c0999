using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Vantorial.Engine;

/// <summary>
/// The game's files by path below <c>content/</c>, without their ending: <c>Get&lt;Picture&gt;("pictures/ui/panel")</c>.
/// Each is loaded once and shared. Whoever brings a kind of asset registers how it is read.
/// </summary>
public sealed class Assets : IDisposable
{
    private readonly ConcurrentDictionary<Type, Func<Assets, string, object>> _readers;
    private readonly ConcurrentDictionary<(Type, string), Lazy<object>> _loaded = new();
    private readonly Assets? _others;

    /// <summary>The folder that holds <c>content/</c>: beside the program, or above it while developing.</summary>
    public string Folder { get; set; }

    public Assets() => (_readers, Folder) = (new(), FindFolder());

    /// <summary>What another folder holds, and these for all that it lacks.</summary>
    public Assets(string folder, Assets others) => (_readers, _others, Folder) = (others._readers, others, folder);

    public void Register<T>(Func<Assets, string, T> read) where T : class => _readers.TryAdd(typeof(T), (assets, path) => read(assets, path));

    /// <summary>May be called on any thread.</summary>
    public T Get<T>(string path) where T : class => (T)Get(typeof(T), path);

    public object Get(Type kind, string path)
    {
        if (!_readers.TryGetValue(kind, out var read)) throw new InvalidOperationException($"nobody knows how to read a {kind.Name}");
        if (_others is not null && !Has(path)) return _others.Get(kind, path);
        return _loaded.GetOrAdd((kind, path), key => new Lazy<object>(() => read(this, key.Item2))).Value;
    }

    /// <summary>Whether there is a file or a folder of that name, without reading it.</summary>
    public bool Exists(string path) => Has(path) || _others?.Exists(path) == true;

    /// <summary>Here, not in others.</summary>
    internal bool Has(string path)
    {
        var full = Path.GetFullPath(Path.Combine(Folder, path));
        return full.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && (Directory.Exists(full) || (Directory.Exists(Path.GetDirectoryName(full)) && Directory.EnumerateFiles(Path.GetDirectoryName(full)!, $"{Path.GetFileName(full)}.*").Any()));
    }

    /// <summary>The names of all files, as <see cref="Get{T}"/> takes them.</summary>
    public IEnumerable<string> All() =>
        Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories).Select(file => Path.ChangeExtension(Path.GetRelativePath(Folder, file), null));

    public bool Knows(Type kind) => _readers.ContainsKey(kind);

    /// <summary>The file of that name, or null. A path never leads out of the folder.</summary>
    public string? FindFile(string path)
    {
        var full = Path.GetFullPath(Path.Combine(Folder, path));
        return full.StartsWith(Folder + Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(full) ? full : _others?.FindFile(path);
    }

    public string NeedFile(string path) => FindFile(path) ?? throw new FileNotFoundException($"there is no content/{path}");

    /// <summary>
    /// Forgets all assets that nobody uses any more, and gives back their memory. The game stands still for a moment: do it
    /// between two screens.
    /// </summary>
    public void ReleaseUnused()
    {
        var held = Loosen();
        GC.Collect();
        foreach (var (key, asset) in held)
            if (asset.TryGetTarget(out var used)) _loaded.TryAdd(key, new Lazy<object>(used));
    }

    /// <summary>Whoever still shows one of them keeps it.</summary>
    internal void ForgetAll() => _loaded.Clear();

    /// <summary>On its own, so that nothing on the stack holds an asset while the memory is searched.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private List<((Type, string) Key, WeakReference<object> Asset)> Loosen()
    {
        var held = new List<((Type, string), WeakReference<object>)>();
        foreach (var (key, asset) in _loaded)
        {
            if (!asset.IsValueCreated) continue;
            held.Add((key, new(asset.Value)));
            _loaded.TryRemove(key, out _);
        }
        return held;
    }

    public void Dispose()
    {
        foreach (var asset in _loaded.Values)
            if (asset.IsValueCreated) (asset.Value as IDisposable)?.Dispose();
    }

    private static string FindFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "pictures"))) return Path.Combine(at.FullName, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
