using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;

namespace Vantorial.Desktop;

/// <summary>The parsed command line. Positions are in canvas units from the upper left, as in screenshots.</summary>
internal sealed record Options
{
    public const string Help = """
        vantorial                     starts the game, or brings the running one to the front
          LINK                        … and opens a link in it, such as vantorial://scene/Store/Gem
          --safe-mode                 shows only the tools for a game that fails to start
          --server URL                connects to this server instead of the built-in one
          --scene NAME                starts only this scene
          --set NAME=VALUE            changes a stored setting, such as SHOW_DEBUG_OPTIONS=1 (repeatable)
          --size WxH                  size of the window or picture in pixels (640x1384)
          --frames N                  ends after N frames of 1/60 s; without a window, at full speed
          --tap X,Y@FRAME             simulates a tap (repeatable)
          --drag X,Y-X,Y@FRAME+N      simulates a drag over N frames (repeatable)
          --type TEXT@FRAME           simulates typing (repeatable)
          --picture FILE.png          saves the last frame as a picture, without a window
          --every N                   also saves every Nth frame, as FILE.0006.png
          --window                    opens a window in any case
        """;

    /// <summary>In pixels.</summary>
    public static readonly (int Width, int Height) DefaultSize = (640, 1384);

    private const int FramesForPicture = 120;

    public Uri? Server { get; init; }
    public string? Link { get; init; }
    public bool SafeMode { get; init; }
    public string? Scene { get; init; }
    public (int Width, int Height)? Size { get; init; }
    public int? Frames { get; init; }
    public string? Picture { get; init; }

    /// <summary>The number of frames between two pictures; 0 for only the last one.</summary>
    public int Every { get; init; }

    public bool Window { get; init; }
    public List<Gesture> Gestures { get; } = [];

    /// <summary>The stored settings to change.</summary>
    public List<(string Name, string Value)> Settings { get; } = [];

    /// <summary>Screenshots and limited runs don't open a window, unless requested.</summary>
    public bool NeedsWindow => Window || (Picture is null && Frames is null);

    /// <summary>
    /// Whether this is the player's game, of which only one can run. Development runs are independent of it, such as those with a server on this machine.
    /// </summary>
    public bool IsGame => this is { Scene: null, Server: null or { IsLoopback: false }, Frames: null, Picture: null };

    public int LastFrame =>
        Frames ?? Math.Max(FramesForPicture, Gestures.Count == 0 ? 0 : Gestures.Max(gesture => gesture.Frame + gesture.Frames) + FramesForPicture);

    /// <summary>A touch that moves from one position to another, or a typed text.</summary>
    public sealed record Gesture(int Frame, int Frames, Vector2 From, Vector2 To, string? Text = null);

    public static bool TryParse(string[] arguments, out Options options, [NotNullWhen(false)] out string? message)
    {
        options = new();
        message = null;
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            var alone = name switch
            {
                "--window" => options with { Window = true },
                "--safe-mode" => options with { SafeMode = true },
                _ when name.Contains("://", StringComparison.Ordinal) => options with { Link = name },
                _ => null,
            };
            if (alone is not null)
            {
                options = alone;
                continue;
            }
            if (i + 1 == arguments.Length)
            {
                message = $"{name} is not an option, or lacks its value";
                return false;
            }
            try { options = options.With(name, arguments[++i]); }
            catch (FormatException error)
            {
                message = $"{name} {arguments[i]}: {error.Message}";
                return false;
            }
        }
        return true;
    }

    private Options With(string name, string value)
    {
        switch (name)
        {
            case "--server":
                return this with
                {
                    Server = QV.ServerAddress.Read(value)
                        ?? throw new FormatException("it has to begin with https://, or with http:// on this machine"),
                };
            case "--scene": return this with { Scene = value };
            case "--set":
                if (value.IndexOf('=', StringComparison.Ordinal) is not (> 0 and var equals)) throw new FormatException("write it like NAME=VALUE");
                Settings.Add((value[..equals], value[(equals + 1)..]));
                return this;
            case "--picture": return this with { Picture = value };
            case "--every": return this with { Every = Whole(value) };
            case "--frames": return this with { Frames = Whole(value) };
            case "--size":
                var size = value.Split('x');
                if (size.Length != 2) throw new FormatException("write it like 640x1384");
                return this with { Size = (Whole(size[0]), Whole(size[1])) };
            case "--tap":
                var (place, frame) = AtFrame(value);
                Gestures.Add(new(frame, 1, Place(place), Place(place)));
                return this;
            case "--drag":
                var (path, time) = AtFrame(value, out var frames);
                var ends = path.Split('-');
                if (ends.Length != 2) throw new FormatException("write it like 160,500-160,200@30+10");
                Gestures.Add(new(time, frames, Place(ends[0]), Place(ends[1])));
                return this;
            case "--type":
                var (text, moment) = AtFrame(value);
                Gestures.Add(new(moment, 1, default, default, text));
                return this;
            default: throw new FormatException("there is no such option");
        }
    }

    private static (string What, int Frame) AtFrame(string value) => AtFrame(value, out _);

    private static (string What, int Frame) AtFrame(string value, out int frames)
    {
        var index = value.LastIndexOf('@');
        if (index < 0) throw new FormatException("the frame is missing: …@30");
        var time = value[(index + 1)..].Split('+');
        frames = time.Length > 1 ? Whole(time[1]) : 10;
        return (value[..index], Whole(time[0]));
    }

    private static Vector2 Place(string text) =>
        text.Split(',') is [var x, var y] && float.TryParse(x, CultureInfo.InvariantCulture, out var left)
            && float.TryParse(y, CultureInfo.InvariantCulture, out var top)
            ? new(left, top)
            : throw new FormatException($"\"{text}\" is not a place; write it like 160,346");

    private static int Whole(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0
            ? number
            : throw new FormatException($"\"{text}\" is not a whole number above 0");
}
