using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The safe area: the part of the screen that isn't covered by rounded corners or cut-outs. A desktop window has no
/// insets. The area is determined once; clear <see cref="IsSetup"/> to update it.
/// </summary>
public sealed class SafeAreaUtil
{
    public const float kReferenceWidth = Screen.CanvasWidth, kReferenceHeight = Screen.CanvasHeight;

    /// <summary>The height of the tab bar without the inset below it.</summary>
    public const float kTabBarContentHeight = 56;

    /// <summary>Aspect ratios that differ by less than this count as equal.</summary>
    private const float SameShape = 0.01f;

    private Insets _deviceNormalizedInsets;
    private Box? _deviceArea;

    /// <summary>
    /// The safe area reported by the device, in pixels from the lower left corner. Null means the whole screen.
    /// </summary>
    public Box? DeviceArea
    {
        get => _deviceArea;
        set => (_deviceArea, IsSetup) = (value, false);
    }

    public bool IsSetup { get; set; }

    private static SafeAreaUtil Current => World.Current.Service<SafeAreaUtil>();

    public static void Setup() => GetNormalizedInsets();

    /// <summary>As fractions of the screen's width and height.</summary>
    public static Insets GetNormalizedInsets()
    {
        var util = Current;
        if (!util.IsSetup) util.Measure(World.Current);
        return util._deviceNormalizedInsets;
    }

    /// <summary>In canvas units.</summary>
    public static Insets GetInsets()
    {
        var part = GetNormalizedInsets();
        return new(part.Left * kReferenceWidth, part.Top * kReferenceHeight, part.Bottom * kReferenceHeight, part.Right * kReferenceWidth);
    }

    public static bool CanAccomodateStatusBar(float barHeight) => barHeight <= GetInsets().Top;

    public static TopPositioningGuide GetTopPositioning(float hudHeight, float navHeight)
    {
        var top = GetInsets().Top;
        return new(top, top + hudHeight, -hudHeight, -navHeight);
    }

    public static BottomPositioningGuide GetBottomPositioning(float tabHeight)
    {
        var bottom = GetInsets().Bottom;
        return new(bottom + tabHeight, bottom, -tabHeight);
    }

    public static string DebugString()
    {
        var (insets, part, screen) = (GetInsets(), GetNormalizedInsets(), World.Current.Screen);
        var area = Current.DeviceArea ?? new(0, 0, screen.Width, screen.Height);
        return Util.Format(
            "SafeInsets ({0}, {1}, {2}, {3})\nSafeNormalized ({4}, {5}, {6}, {7})\nScreen ({8}, {9})\nCurrent Res ({10}, {11})\n"
                + "SafeArea ({12}, {13}, {14}, {15})",
            insets.Top, insets.Bottom, insets.Left, insets.Right, part.Top, part.Bottom, part.Left, part.Right,
            screen.Width, screen.Height, screen.Width, screen.Height, area.Left, area.Right, area.Bottom, area.Top);
    }

    /// <summary>The positions of the top bars when visible and hidden, as distances from the upper edge.</summary>
    public readonly record struct TopPositioningGuide(float HudTop, float HudBottom, float HudTopOut, float NavTopOut);

    /// <summary>The positions of the tab bar when visible and hidden, as distances from the lower edge.</summary>
    public readonly record struct BottomPositioningGuide(float TabTop, float TabBottom, float TabBottomOut);

    private void Measure(World world)
    {
        var (width, height) = ((float)world.Screen.Width, (float)world.Screen.Height);
        var area = Fit(DeviceArea ?? new(0, 0, width, height), width, height, world.Log);
        _deviceNormalizedInsets = new(area.Left / width, 1 - area.Top / height, area.Bottom / height, 1 - area.Right / width);
        IsSetup = true;
        world.Log.Info($"Initialized SafeArea: {DebugString()}");
    }

    /// <summary>Some devices report an area for another resolution, or one larger than the screen.</summary>
    private static Box Fit(Box area, float width, float height, Log log)
    {
        if (area.Size == new Vector2(width, height)) return area;
        log.Info("SafeArea may need adjustment");
        if (MathF.Abs(area.Height / area.Width - height / width) < SameShape)
        {
            log.Info($"SafeArea adjusted to screen size ({width}, {height}) due to matching aspect ratio");
            return area with { Width = width, Height = height };
        }
        if (area.Width > width)
        {
            log.Info($"SafeArea clamped to screen width {width}");
            area = area with { Width = width };
        }
        if (area.Height > height)
        {
            log.Info($"SafeArea clamped to screen height {height}");
            area = area with { Height = height };
        }
        return area;
    }
}
