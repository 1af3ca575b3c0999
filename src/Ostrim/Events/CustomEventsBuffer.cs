using System.Globalization;
using System.Text;
using Vantorial.Engine;

namespace Quorvik.Ostrim;

/// <summary>
/// Stores each event in a small file of its own until the service has accepted it. When there are too many, the oldest are deleted. File names contain
/// time, number and size, so that a start needs only their list. Not thread-safe.
/// </summary>
internal sealed class CustomEventsBuffer
{
    public const int MaxTotalEntries = MaxFilesPerDir * MaxSubDirs;

    private const int MaxFilesPerDir = 100, MaxSubDirs = 256, MaxEntryBytes = 100_000;

    private readonly LinkedList<Entry> _entries = new();
    private readonly List<Entry> _pending = [];
    private readonly int[] _files = new int[MaxSubDirs];
    private readonly JsonSerializer _serializer = new(JsonSerializer.Persistence, new CustomEventPersistenceConverter());
    private readonly string _root;
    private readonly long _maxStorageBytes;
    private readonly OstrimLog _log;
    private long _bytes;
    private int _dir;

    public int Count => _entries.Count + _pending.Count;

    /// <summary>Whether events were read, and it is unknown yet whether they have arrived.</summary>
    public bool IsReading => _pending.Count > 0;

    public CustomEventsBuffer(string root, long maxStorageBytes, OstrimLog log)
    {
        (_root, _maxStorageBytes, _log) = (root, maxStorageBytes, log);
        Directory.CreateDirectory(root);
    }

    private sealed record Entry(int Dir, long Cts, int Seq, int Size)
    {
        /// <summary>Null until an event of an earlier run is read.</summary>
        public CustomEvent? CustomEvent { get; set; }

        public string Path => System.IO.Path.Combine(NameOf(Dir), string.Create(CultureInfo.InvariantCulture, $"{Cts}_{Seq}_{Size}_ce"));
    }

    /// <summary>Finds the events of earlier runs.</summary>
    /// <returns>The number of events that had to be deleted.</returns>
    public int LoadFromStorage() =>
        new DirectoryInfo(_root).EnumerateFiles("*_ce", SearchOption.AllDirectories).Select(Parse).OfType<Entry>()
            .OrderBy(static entry => entry.Cts).ThenBy(static entry => entry.Seq).ToList().Sum(PushEntry);

    /// <returns>The number of events that are lost by it: older ones, or the event itself if it is too large.</returns>
    public int Append(CustomEvent customEvent)
    {
        var bytes = _serializer.SerializeBytes(customEvent);
        if (bytes.Length > MaxEntryBytes)
        {
            _log.Warn("Event is too big, Event was dropped");
            return 1;
        }
        var entry = new Entry(SelectDir(), customEvent.ClientTimestamp, customEvent.Sequence, bytes.Length) { CustomEvent = customEvent };
        var lost = PushEntry(entry);
        try
        {
            Directory.CreateDirectory(Path.Combine(_root, NameOf(entry.Dir)));
            PrivateFile.Write(PathOf(entry), bytes);
        }
        // It can still be sent in this run.
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { _log.Warn("Could not write entry, error: {0}", error.Message); }
        return lost;
    }

    /// <summary>Returns the oldest events. Call <see cref="CommitReadEvents"/> or <see cref="RollbackReadEvents"/> before the next read.</summary>
    /// <param name="maxBytes">The first event is returned even if it is larger.</param>
    public List<CustomEvent> ReadEvents(int maxBytes)
    {
        if (IsReading) throw new InvalidOperationException("Should call Commit/Rollback ReadEvents first");
        for (var size = 0; _entries.First is { Value: var entry } && (_pending.Count == 0 || size + entry.Size <= maxBytes);)
        {
            _entries.RemoveFirst();
            if ((entry.CustomEvent ??= Read(entry)) is null)
            {
                Delete(entry);
                continue;
            }
            size += entry.Size;
            _pending.Add(entry);
        }
        return _pending.ConvertAll(static entry => entry.CustomEvent!);
    }

    /// <summary>Deletes the events that were read.</summary>
    public void CommitReadEvents()
    {
        _pending.ForEach(Delete);
        _pending.Clear();
    }

    /// <summary>Keeps the events that were read for the next time.</summary>
    public void RollbackReadEvents()
    {
        foreach (var entry in _pending.AsEnumerable().Reverse()) _entries.AddFirst(entry);
        _pending.Clear();
    }

    public void Clear()
    {
        RollbackReadEvents();
        foreach (var entry in _entries) Delete(entry);
        _entries.Clear();
    }

    private static string NameOf(int dir) => dir.ToString("X2", CultureInfo.InvariantCulture);

    private string PathOf(Entry entry) => Path.Combine(_root, entry.Path);

    private int PushEntry(Entry entry)
    {
        var deleted = 0;
        while (_entries.First is { Value: var oldest } && (_bytes + entry.Size > _maxStorageBytes || Count == MaxTotalEntries))
        {
            _entries.RemoveFirst();
            Delete(oldest);
            deleted++;
        }
        _entries.AddLast(entry);
        _files[entry.Dir]++;
        _bytes += entry.Size;
        return deleted;
    }

    private void Delete(Entry entry)
    {
        _files[entry.Dir]--;
        _bytes -= entry.Size;
        try { File.Delete(PathOf(entry)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            _log.Warn("Could not delete file: {0}, error: {1}", entry.Path, error.Message);
        }
    }

    /// <summary>Returns the folder of the last event until it is full. Small folders are listed faster.</summary>
    private int SelectDir()
    {
        if (_files[_dir] >= MaxFilesPerDir) _dir = Math.Max(0, Array.FindIndex(_files, static count => count < MaxFilesPerDir));
        return _dir;
    }

    private CustomEvent? Read(Entry entry)
    {
        try { return _serializer.Deserialize<CustomEvent>(File.ReadAllText(PathOf(entry), Encoding.UTF8)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ParserException or InvalidCastException)
        {
            _log.Warn("Could not read event file at path: {0}, error: {1}", entry.Path, error.Message);
            return null;
        }
    }

    /// <summary>Returns null for files that are no events.</summary>
    private static Entry? Parse(FileInfo file) =>
        file.Name.Split('_') is [var cts, var seq, var size, _]
            && file.Directory!.Name is { Length: 2 } name && byte.TryParse(name, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var dir)
            && long.TryParse(cts, NumberStyles.None, CultureInfo.InvariantCulture, out var time)
            && int.TryParse(seq, NumberStyles.None, CultureInfo.InvariantCulture, out var number)
            && int.TryParse(size, NumberStyles.None, CultureInfo.InvariantCulture, out var bytes)
            ? new(dir, time, number, bytes)
            : null;
}
