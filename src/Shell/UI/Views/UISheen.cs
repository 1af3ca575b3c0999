using Vantorial.Engine;

namespace QV;

/// <summary>A shine that moves over the image beside it every few seconds, unless its button is disabled.</summary>
public sealed class UISheen : Component
{
    private const float SheenTime = 1.5f;
    private const float SheenDelay = 3;

    /// <summary>The material that the image has without the shine.</summary>
    private Material? _own;

    private Material? _sheen;

    /// <summary>Whether it shines at a time of its own, instead of together with the others.</summary>
    [Set] public bool Individual { get; init; }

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

    private void Apply() => Image.Material = Disabled ? _own : _sheen ??= Individual ? CreateIndividual() : World.Service<Shared>().Material;

    private Material CreateIndividual()
    {
        var material = World.Service<Shared>().Material.Copy();
        material.Set("delay", World.Random.NextSingle() * (SheenTime + SheenDelay));
        return material;
    }

    /// <summary>Shared by all instances, so that they are synchronised.</summary>
    private sealed class Shared
    {
        public Material Material { get; } = new(World.Current.Service<Assets>().Get<Effect>("effects/sheen"));

        public Shared() => Material.Set("pause", SheenTime + SheenDelay);
    }
}
