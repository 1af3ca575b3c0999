using Vantorial.Engine;

namespace QV;

/// <summary>A shine that moves over the image beside it every few seconds, unless its button is disabled.</summary>
public sealed class UISheen : Component
{
    private const float SheenTime = 1.5f;
    private const float SheenDelay = 3;

    /// <summary>The material that the image has without the shine.</summary>
    private Material? _own;

    [Set]
    public bool Disabled
    {
        get;
        set
        {
            field = value;
            if (IsRunning) Apply();
        }
    }

    private Image Image => Object.Need<Image>();

    protected override void OnEnabled()
    {
        _own = Image.Material;
        Apply();
    }

    protected override void OnDisabled() => Image.Material = _own;

    private void Apply() => Image.Material = Disabled ? _own : World.Service<Shared>().Material;

    /// <summary>Shared by all instances, so that they are synchronised.</summary>
    private sealed class Shared
    {
        public Material Material { get; } = new(World.Current.Service<Assets>().Get<Effect>("effects/sheen"));

        public Shared() => Material.Set("pause", SheenTime + SheenDelay);
    }
}
