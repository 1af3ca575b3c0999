using System.Text;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A text file of limited size in which new lines overwrite the oldest ones. A sentinel line marks the end of the
/// newest text. Supports one writer at a time, from any thread.
/// </summary>
public sealed class LogRing(string path, int capacity)
{
    public const string Sentinel = "📝📱📤";

    private static readonly byte[] NewLine = [(byte)'\n'];
    private static readonly byte[] SentinelLine = Encoding.UTF8.GetBytes(Sentinel + '\n');

    private readonly Lock _lock = new();

    /// <summary>The position of the last sentinel, and the length of the file at that time.</summary>
    private long _end, _length = -1;

    public string Path => path;

    public void Append(IReadOnlyList<string> lines)
    {
        if (lines.Count == 0) return;
        lock (_lock)
        {
            // The buffer is large enough for an ordinary batch, so that it is written together with its sentinel.
            using var file = PrivateFile.Open(path, FileMode.OpenOrCreate, bufferSize: 1 << 14);
            file.Position = file.Length == _length ? _end : Math.Max(0, FindSentinel(ReadAll(file)));
            foreach (var line in lines)
            {
                WriteText(file, Encoding.UTF8.GetBytes(line.Replace(Sentinel, "?")));
                WriteWhole(file, NewLine);
            }
            WriteWhole(file, SentinelLine);
            (_end, _length) = (file.Position - SentinelLine.Length, file.Length);
        }
    }

    /// <summary>Writes the contents to an ordinary text file, oldest first.</summary>
    public void CopyTo(string copy)
    {
        lock (_lock)
        {
            ReadOnlySpan<byte> all = File.Exists(path) ? File.ReadAllBytes(path) : [];
            using var file = PrivateFile.Open(copy, FileMode.Create);
            var end = FindSentinel(all);
            if (end < 0) file.Write(all);
            else
            {
                file.Write(all[(end + SentinelLine.Length)..]);
                file.Write(all[..end]);
            }
        }
    }

    /// <summary>The text may be split at any byte: the remainder goes to the start of the file.</summary>
    private void WriteText(FileStream file, ReadOnlySpan<byte> text)
    {
        while (file.Position + text.Length > capacity)
        {
            var fitting = (int)(capacity - file.Position);
            file.Write(text[..fitting]);
            file.Position = 0;
            text = text[fitting..];
        }
        file.Write(text);
    }

    private void WriteWhole(FileStream file, byte[] line)
    {
        if (file.Position + line.Length > capacity)
        {
            file.SetLength(file.Position);
            file.Position = 0;
        }
        file.Write(line);
    }

    /// <summary>Searches bytes instead of lines, since the ring may have split a character.</summary>
    private static int FindSentinel(ReadOnlySpan<byte> all) => all.IndexOf(SentinelLine);

    private static byte[] ReadAll(FileStream file)
    {
        var all = new byte[file.Length];
        file.ReadExactly(all);
        return all;
    }
}
