using Vantorial.Engine;

namespace QV;

/// <summary>Writes lines to the log and shows the copy that players can export.</summary>
public sealed class LogPage : Component, IUpdate
{
    private DateTime _shown;
    private int _lines;

    [Set] public required Label Text { get; set; }

    public void Write()
    {
        FileLogger.Instance.EnqueueLog($"Line {++_lines}, written at {World.Clock.UtcNow:HH:mm:ss}");
        Text.Text = $"Line {_lines} is written. Copy the log to read it.";
    }

    public void Copy() => FileLogger.Instance.SendLogFile();

    public void Update()
    {
        var copy = new FileInfo(FileLogger.Instance.CopyFilename);
        if (!copy.Exists || copy.LastWriteTimeUtc == _shown) return;
        _shown = copy.LastWriteTimeUtc;
        var lines = string.Join('\n', File.ReadLines(copy.FullName).TakeLast(5));
        Text.Text = lines == "" ? "The log is empty. Write some lines first." : lines;
    }
}
