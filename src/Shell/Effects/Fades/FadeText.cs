using Vantorial.Engine;

namespace QV;

/// <summary>Keeps the text beside it at an opacity that animation clips and messages set.</summary>
public sealed class FadeText : Component, ILateUpdate
{
    private Label? _text;

    [Set] public float Fade { get; set; }

    public void SetProgress(float p) => Fade = Math.Clamp(p, 0, 1);

    public void LateUpdate()
    {
        if (_text.IsAlive() && _text.Color.A != Fade) _text.Color = _text.Color.WithAlpha(Fade);
    }

    protected override void OnCreated() => _text = Object.Get<Label>();
}
