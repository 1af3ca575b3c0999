using Vantorial.Engine;

namespace QV;

/// <summary>
/// The standard button. It darkens while it is pressed or disabled (or changes its <see cref="ButtonLook"/>). After a
/// click, all input is blocked for a moment.
/// </summary>
public class DarkenButton : AbstractInteractiveItemHandler
{
    /// <summary>Seconds after a click during which input is blocked, against accidental double taps.</summary>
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

    /// <summary>Used by scene files. Code uses <see cref="Setup"/>.</summary>
    [Set(Name = "onClick")] public EventList Clicked { get; set; } = new();

    [Set] public bool PreventDoubleClick { get; set; } = true;

    /// <summary>The sound of a click.</summary>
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

    /// <param name="analyticsDetails">The name in the history of presses. By default, see <see cref="PressName"/>.</param>
    public virtual void Setup(Action<object?>? callback, object? param = null, string? analyticsDetails = null)
    {
        _callback = callback;
        _param = param;
        _analyticsDetails = analyticsDetails ?? PressName;
    }

    /// <summary>
    /// Long presses are only recognised if <see cref="AbstractInteractiveItemHandler.LongPressEnabled"/> is set.
    /// </summary>
    public void SetupLongClick(Action<object?>? longClickCallback, object? longClickParam = null, string? analyticsDetails = null)
    {
        _longClickCallback = longClickCallback;
        _longClickParam = longClickParam;
        _analyticsDetails = analyticsDetails;
    }

    /// <summary>Restores the initial state, for reused buttons.</summary>
    public virtual void Reset()
    {
        _callback = _longClickCallback = null;
        _param = _longClickParam = null;
        LongPressEnabled = false;
        Disabled = false;
        _analyticsDetails = null;
    }

    /// <summary>Clicks the button from code, for the back key or a tap outside of a modal.</summary>
    public void SimulateClick(bool trackAnalytics) => HandleOnClick(trackAnalytics);

    public void HandleOnClick(bool trackAnalytics)
    {
        if (_disabled) return;
        AudioManager.Instance.PlayInterface(Sound);
        if (trackAnalytics && _callback is not null) Analytics.Instance.AddButtonPress(_analyticsDetails, longPress: false);
        else if (trackAnalytics && Clicked.HasListeners) Analytics.Instance.AddButtonPress(PressName, longPress: false);
        _callback?.Invoke(_param);
        Clicked.Invoke();
        if (PreventDoubleClick) BlockableEventSystem.Instance.AutoReleaseAppInputBlockerAfterDelay(kClickPreventionDelay);
    }

    /// <summary>
    /// Multiplies the original colours of everything in the button. Includes hidden objects, since they may be shown
    /// while the tint is active.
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

    /// <summary>Call it after recolouring a tinted button, so that the old colours aren't restored.</summary>
    public void ClearOriginalColors()
    {
        _originalColors.Clear();
        _tint = null;
    }

    /// <summary>Returns the colour of a drawable without the tint of the button that contains it.</summary>
    public static Color ColorOf(Drawable drawable) => FindTinting(drawable)?._originalColors[drawable] ?? drawable.Color;

    /// <summary>
    /// Sets the colour of a drawable that may be in a tinted button. The tint is applied to it, and removing the tint
    /// restores the new colour.
    /// </summary>
    public static void Recolor(Drawable drawable, Color color)
    {
        if (FindTinting(drawable) is { _tint: { } tint } button)
        {
            button._originalColors[drawable] = color;
            color *= tint;
        }
        drawable.Color = color;
    }

    protected override bool HandlesLongPress => _longClickCallback is not null;

    protected override void OnClick(PointerEvent data)
    {
        // The bars around a page belong to the same scene on all pages. Both buttons of a tab have the same name in the history of presses.
        var screen = Object.Scene.Name == nameof(Scene.ChromeController) ? $"{_analyticsDetails}" : Object.Scene.Name;
        if (!World.Service<DoubleClicks>().IsForPreviousScreen(screen, data.PressPosition)) HandleOnClick(trackAnalytics: true);
    }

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

    /// <summary>Scene files and screens can disable the button before its object is active.</summary>
    protected override void OnEnabled()
    {
        if (_disabled != _showsDisabled) ShowDisabled();
    }

    private static DarkenButton? FindTinting(Drawable drawable)
    {
        for (var current = drawable.Object; current is not null; current = current.Parent)
            if (current.Get<DarkenButton>() is { } button && button._originalColors.ContainsKey(drawable)) return button;
        return null;
    }

    private void ShowPressed(bool pressed)
    {
        if (_disabled) return;
        if (Get<ButtonLook>() is { } buttonLook) buttonLook.Show(pressed ? ButtonLook.State.Pressed : ButtonLook.State.Normal);
        else if (pressed) TintColor(PressedColor);
        else RestoreColor();
    }

    private void ShowDisabled()
    {
        _showsDisabled = _disabled;
        var buttonLook = Get<ButtonLook>();
        if (_disabled) TintColor(buttonLook?.DisabledTint ?? DisabledColor);
        else RestoreColor();
        buttonLook?.Show(_disabled ? ButtonLook.State.Disabled : ButtonLook.State.Normal);
        foreach (var sheen in Object.GetAllBelow<UISheen>()) sheen.Disabled = _disabled;
    }

    /// <summary>
    /// The name in the history of presses: the object's id. Without one, the method that the scene file calls, or the id of an object around the button.
    /// </summary>
    private string PressName
    {
        get
        {
            if (Clicked.Method is { } method && !HasId(Object)) return method;
            var named = Object;
            while (!HasId(named) && named.Parent is { } parent) named = parent;
            return Sanitize(named.Name);
        }
    }

    /// <summary>Objects without an id are named after their element in the scene file, which is a component or "Object".</summary>
    private static bool HasId(SceneObject item)
    {
        if (item.Name == "Object") return false;
        foreach (var component in item.Components)
            if (component.GetType().Name == item.Name) return false;
        return true;
    }

    private static string Sanitize(string name) =>
        string.Create(name.Length, name, static (text, name) =>
        {
            for (var i = 0; i < name.Length; i++) text[i] = char.IsAsciiLetterOrDigit(name[i]) || name[i] is ' ' or '_' or '-' ? name[i] : '_';
        });
}
