using System.Globalization;
using System.Text.Json;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The files in which events wait for the collector. Events are appended to the work file; a finished one becomes a numbered
/// upload file, which is a JSON array. All methods do disk access, so they belong on a worker thread.
/// </summary>
internal sealed class TallixFiles : IDisposable
{
    private const string WorkFile = "tallixWip.json", UploadFolder = "tallixUpload", LockFile = "lock";

    /// <summary>The most events and bytes of one file. The collector refuses larger ones.</summary>
    private const int MaxCacheEventCount = 500, MaxFileSize = 512 << 10;

    private readonly string _folder;
    private readonly FileStream _lock;
    private readonly SortedDictionary<int, long> _sizes = [];
    private readonly long _limit;
    private FileStream? _work;
    private int _events;

    /// <summary>The number of upload files.</summary>
    public int Waiting => _sizes.Count;

    /// <summary>The number of events in the work file.</summary>
    public int Events => _events;

    private string Uploads => Path.Combine(_folder, UploadFolder);

    private TallixFiles(string folder, FileStream locked, long limit)
    {
        (_folder, _lock, _limit) = (folder, locked, limit);
        Directory.CreateDirectory(Uploads);
        foreach (var file in new DirectoryInfo(Uploads).EnumerateFiles("*.json"))
            if (NumberOf(file.Name) is { } number) _sizes[number] = file.Length;
        Recover(Path.Combine(_folder, WorkFile));
    }

    /// <summary>
    /// Opens the files below a folder. If another window of the game uses them, this one gets a folder of its own beside
    /// them. Takes over what ended windows have left.
    /// </summary>
    /// <param name="limit">The most bytes to keep. The oldest files go first.</param>
    public static TallixFiles Open(string folder, long limit = 20 << 20)
    {
        TallixFiles? files = null;
        for (var window = 1; ; window++)
        {
            var own = window == 1 ? folder : $"{folder}.{window}";
            if (files is not null && !Directory.Exists(own)) return files;
            if (TryLock(own) is not { } locked) continue;
            if (files is null) files = new(own, locked, limit);
            else
            {
                using (var left = new TallixFiles(own, locked, limit))
                    foreach (var number in left._sizes.Keys) files.Add(left.PathOf(number));
            }
        }
    }

    /// <summary>Appends an event. Nothing is buffered, so a crash loses nothing that was written.</summary>
    public void Write(byte[] text)
    {
        if (_work is not null && (_events == MaxCacheEventCount || _work.Length + text.Length + 2 > MaxFileSize)) Finish();
        if (_work is null)
        {
            _work = PrivateFile.Open(Path.Combine(_folder, WorkFile), FileMode.Create, bufferSize: 0);
            _work.Write("["u8);
            _events = 0;
        }
        var end = _work.Length;
        try { _work.Write([.. text, (byte)',']); }
        catch (IOException)
        {
            // On a full disk, half of the event may have been written.
            _work.SetLength(end);
            _work.Position = end;
            throw;
        }
        _events++;
    }

    /// <summary>Turns the work file into an upload file.</summary>
    public void Finish()
    {
        if (_work is null) return;
        _work.Position = _work.Length - 1;
        _work.Write("]"u8);
        _work.Dispose();
        (_work, _events) = (null, 0);
        Add(Path.Combine(_folder, WorkFile));
    }

    /// <summary>Reads the oldest upload file. Null if there is none.</summary>
    public TallixUpload? ReadFirst()
    {
        while (_sizes.Count > 0)
        {
            var number = _sizes.Keys.First();
            try { return new(number, File.ReadAllBytes(PathOf(number))); }
            catch (FileNotFoundException) { _sizes.Remove(number); }
        }
        return null;
    }

    public void Delete(int number)
    {
        File.Delete(PathOf(number));
        _sizes.Remove(number);
    }

    /// <summary>Leaves the work file as it is. The next start finishes it.</summary>
    public void Dispose()
    {
        _work?.Dispose();
        _lock.Dispose();
    }

    private static FileStream? TryLock(string folder)
    {
        Directory.CreateDirectory(folder);
        try { return new(Path.Combine(folder, LockFile), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
        catch (IOException) when (File.Exists(Path.Combine(folder, LockFile))) { return null; }
    }

    private static int? NumberOf(string file) =>
        int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    private string PathOf(int number) => Path.Combine(Uploads, $"{number.ToString("000", CultureInfo.InvariantCulture)}.json");

    private void Add(string file)
    {
        var number = _sizes.Count == 0 ? 0 : _sizes.Keys.Last() + 1;
        File.Move(file, PathOf(number), overwrite: true);
        _sizes[number] = new FileInfo(PathOf(number)).Length;
        while (_sizes.Count > 1 && _sizes.Values.Sum() > _limit) Delete(_sizes.Keys.First());
    }

    /// <summary>Finishes the work file of a run that was killed. An event that was only half written is cut off.</summary>
    private void Recover(string file)
    {
        if (!File.Exists(file)) return;
        var bytes = File.ReadAllBytes(file);
        var reader = new Utf8JsonReader(bytes, isFinalBlock: false, default);
        var end = 0L;
        try
        {
            while (reader.Read())
                if (reader is { TokenType: JsonTokenType.EndObject, CurrentDepth: 1 }) end = reader.BytesConsumed;
        }
        // The events before the damage are intact.
        catch (JsonException error)
        {
            if (World.HasCurrent) World.Current.Log.Warning($"Tallix: {file} is damaged, and loses its last events: {error.Message}");
        }
        if (end == 0)
        {
            File.Delete(file);
            return;
        }
        using (var work = File.OpenWrite(file))
        {
            work.SetLength(end);
            work.Position = end;
            work.Write("]"u8);
        }
        Add(file);
    }
}
