using Vantorial.Engine;

namespace QV;

/// <summary>
/// The game's button. It darkens while it is held or switched off (or changes its <see cref="ButtonLook"/>), and for a
/// moment after a click nothing else can be pressed.
/// </summary>
public class DarkenButton : AbstractInteractiveItemHandler
{
    /// <summary>Seconds in which a second tap is taken for a slip.</summary>
    public const float kClickPreventionDelay = 0.2f;

    private readonly Dictionary<Drawable, Color> _originalColors = [];
    private readonly List<Drawable> _drawables = [];
    private Action<object?>? _callback, _longClickCallback;
    private object? _param, _longClickParam;
    private string? _analyticsDetails;
    private Color? _tint;
    private bool _disabled, _showsDisabled;

    [Set] public Color DisabledColor { get; set; } = new(0.4f, 0.4f, 0.4f);
    [Set] public Color PressedColor { get; set; } = new(0.6f, 0.6f, 0.6f);

    /// <summary>For operations that a scene file names. Code uses <see cref="Setup"/>.</summary>
    [Set(Name = "onClick")] public EventList Clicked { get; set; } = new();

    [Set] public bool PreventDoubleClick { get; set; } = true;

    /// <summary>Of a click.</summary>
    [Set] public InterfaceSound Sound { get; set; }

    [Set]
    public bool Disabled
    {
        get => _disabled;
        set
        {
            if (_disabled == value) return;
            _disabled = value;
            if (IsRunning || _showsDisabled) ShowDisabled();
        }
    }

    /// <param name="analyticsDetails">What the history calls it; by default, the object's name.</param>
    public virtual void Setup(Action<object?>? callback, object? param = null, string? analyticsDetails = null)
    {
        _callback = callback;
        _param = param;
        _analyticsDetails = analyticsDetails ?? Sanitize(Name);
    }

    /// <summary>Long presses count only once <see cref="AbstractInteractiveItemHandler.LongPressEnabled"/> is set.</summary>
    public void SetupLongClick(Action<object?>? longClickCallback, object? longClickParam = null, string? analyticsDetails = null)
    {
        _longClickCallback = longClickCallback;
        _longClickParam = longClickParam;
        _analyticsDetails = analyticsDetails;
    }

    /// <summary>For buttons that are used again: as new.</summary>
    public virtual void Reset()
    {
        _callback = _longClickCallback = null;
        _param = _longClickParam = null;
        LongPressEnabled = false;
        Disabled = false;
        _analyticsDetails = null;
    }

    /// <summary>Presses the button from code: for the back key, or for a touch beside a modal.</summary>
    public void SimulateClick(bool trackAnalytics) => HandleOnClick(trackAnalytics);

    public void HandleOnClick(bool trackAnalytics)
    {
        if (_disabled) return;
        AudioManager.Instance.PlayInterface(Sound);
        if (trackAnalytics && _callback is not null) Analytics.Instance.AddButtonPress(_analyticsDetails, longPress: false);
        else if (trackAnalytics && Clicked.HasListeners) Analytics.Instance.AddButtonPress(Sanitize(Name), longPress: false);
        _callback?.Invoke(_param);
        Clicked.Invoke();
        if (PreventDoubleClick) BlockableEventSystem.Instance.AutoReleaseAppInputBlockerAfterDelay(kClickPreventionDelay);
    }

    /// <summary>
    /// Multiplies the colours of everything in the button, as they were before the first tint. Hidden things too: they may
    /// be shown while it lasts.
    /// </summary>
    public void TintColor(Color tint)
    {
        _drawables.Clear();
        Object.CollectBelow(_drawables, inactiveToo: true);
        var face = Get<ButtonLook>() is null ? null : Get<Image>();
        foreach (var drawable in _drawables)
        {
            if (drawable == face) continue;
            if (_tint is null) _originalColors[drawable] = drawable.Color;
            if (_originalColors.TryGetValue(drawable, out var original)) drawable.Color = original * tint;
        }
        _tint = tint;
    }

    public void RestoreColor()
    {
        foreach (var (drawable, color) in _originalColors)
            if (drawable.IsAlive()) drawable.Color = color;
        ClearOriginalColors();
    }

    /// <summary>For callers that recolour a button while it is tinted: the old colours won't come back.</summary>
    public void ClearOriginalColors()
    {
        _originalColors.Clear();
        _tint = null;
    }

    /// <summary>The colour of something that may lie in a button, as it is without the button's tint.</summary>
    public static Color ColorOf(Drawable drawable) => FindTinting(drawable)?._originalColors[drawable] ?? drawable.Color;

    /// <summary>Recolours something that may lie in a button: it is tinted now, and has that colour when the tint goes.</summary>
    public static void Recolor(Drawable drawable, Color color)
    {
        if (FindTinting(drawable) is { _tint: { } tint } button)
        {
            button._originalColors[drawable] = color;
            color *= tint;
        }
        drawable.Color = color;
    }

    protected override void OnClick(PointerEvent data) => HandleOnClick(trackAnalytics: true);

    protected override void OnLongPress()
    {
        if (_disabled || _longClickCallback is not { } callback) return;
        Analytics.Instance.AddButtonPress(_analyticsDetails, longPress: true);
        callback(_longClickParam);
    }

    protected override void OnPointerDown(PointerEvent data) => ShowPressed(true);
    protected override void OnPointerUp(PointerEvent data) => ShowPressed(false);
    protected override void OnClickHint(bool inside) => ShowPressed(inside);
    protected override void OnSwipe(SwipeDir dir) { }

    /// <summary>Scene files and screens may switch a button off before it is there.</summary>
    protected override void OnEnabled()
    {
        if (_disabled != _showsDisabled) ShowDisabled();
    }

    private static DarkenButton? FindTinting(Drawable drawable)
    {
        for (var at = drawable.Object; at is not null; at = at.Parent)
            if (at.Get<DarkenButton>() is { } button && button._originalColors.ContainsKey(drawable)) return button;
        return null;
    }

    private void ShowPressed(bool pressed)
    {
        if (_disabled) return;
        if (Get<ButtonLook>() is { } look) look.Show(pressed ? ButtonLook.State.Pressed : ButtonLook.State.Normal);
        else if (pressed) TintColor(PressedColor);
        else RestoreColor();
    }

    private void ShowDisabled()
    {
        _showsDisabled = _disabled;
        var look = Get<ButtonLook>();
        if (_disabled) TintColor(look?.DisabledTint ?? DisabledColor);
        else RestoreColor();
        look?.Show(_disabled ? ButtonLook.State.Disabled : ButtonLook.State.Normal);
        foreach (var sheen in Object.GetAllBelow<UISheen>()) sheen.Disabled = _disabled;
    }

    private static string Sanitize(string name) =>
        string.Create(name.Length, name, static (text, name) =>
        {
            for (var i = 0; i < name.Length; i++) text[i] = char.IsAsciiLetterOrDigit(name[i]) || name[i] is ' ' or '_' or '-' ? name[i] : '_';
        });
}
