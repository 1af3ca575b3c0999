using Vantorial.Engine;

namespace QV;

/// <summary>
/// A graph of the last frames, coloured by their duration, with the frame rate as text. Shown if a stored setting
/// enables it.
/// </summary>
public sealed class FramerateCounter : Drawable, IUpdate
{
    public const string Setting = "BATTLE+FPS";
    private const float WantedRate = 60;

    private FPSQuality[] _bar = [];
    private FPSQuality _quality;
    private int _frame, _frames;

    public enum FPSQuality { Bad, Good, Best }

    [Set] public required Label FpsText { get; set; }
    [Set] public int MaxSamples { get; set; } = 100;

    /// <summary>Frames between two updates of the text, so that it stays readable.</summary>
    [Set] public int TextChangeFrames { get; set; } = 10;
    [Set] public Color Bad { get; set; } = new(1, 0, 0);
    [Set] public Color Good { get; set; } = new(1, 235 / 255f, 4 / 255f);
    [Set] public Color Best { get; set; } = new(0, 1, 0);

    public override Box Bounds => Rect.Box;

    public void Update()
    {
        var rate = Framerate.Instance.Average;
        var quality = (rate / WantedRate) switch { > 0.85f => FPSQuality.Best, > 0.65f => FPSQuality.Good, _ => FPSQuality.Bad };
        if (quality != _quality || ++_frame >= TextChangeFrames)
        {
            (_frame, _quality) = (0, quality);
            FpsText.Text = Util.Format("{0:N2} fps", rate);
        }
        _bar[_frames++ % _bar.Length] = quality;
    }

    protected override void OnCreated()
    {
        if (World.Service<StoredSettings>().GetInt(Setting) == 0) Object.Active = false;
        _bar = new FPSQuality[MaxSamples];
    }

    protected override void Draw(Painter painter)
    {
        var (box, width) = (Bounds, Bounds.Width / _bar.Length);
        for (var i = Math.Max(0, _frames - _bar.Length); i < _frames; i++)
        {
            var color = _bar[i % _bar.Length] switch { FPSQuality.Best => Best, FPSQuality.Good => Good, _ => Bad };
            painter.Fill(new(box.Right - (_frames - i) * width, box.Y, width, box.Height), color);
        }
    }
}
