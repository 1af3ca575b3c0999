namespace Vantorial.Engine;

/// <summary>A button, as large as its object. It can show other pictures while it is pressed or disabled.</summary>
public sealed class Button : Component, ITouchTarget, IPointerEnter, IPointerDown, IPointerUp, IPointerExit, IPointerClick
{
    private bool _disabled, _held, _inside;

    bool ITouchTarget.Touchable => true;

    [Set] public EventList OnClick { get; set; } = new();
    [Set] public Picture? HeldPicture { get; set; }
    [Set] public Picture? DisabledPicture { get; set; }

    /// <summary>A disabled button still takes taps, so that they don't reach objects behind it, but does not raise <see cref="OnClick"/>.</summary>
    [Set]
    public bool Disabled
    {
        get => _disabled;
        set
        {
            _disabled = value;
            if (IsCreated) Show();
        }
    }

    public void OnPointerEnter(PointerEvent pointer) => Show(_held, inside: true);
    public void OnPointerDown(PointerEvent pointer) => Show(held: true, _inside);
    public void OnPointerUp(PointerEvent pointer) => Show(held: false, _inside);
    public void OnPointerExit(PointerEvent pointer) => Show(_held, inside: false);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!_disabled) OnClick.Invoke();
    }

    protected override void OnCreated() => Show();
    protected override void OnDisabled() => Show(held: false, inside: false);

    private void Show(bool held, bool inside)
    {
        (_held, _inside) = (held, inside);
        Show();
    }

    private void Show()
    {
        if (Get<Image>() is { } image) image.OverridePicture = _disabled ? DisabledPicture : _held && _inside ? HeldPicture : null;
    }
}
