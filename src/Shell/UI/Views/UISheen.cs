using Vantorial.Engine;

namespace QV;

/// <summary>A band of light that runs over the image beside it every few seconds, unless its button is switched off.</summary>
public sealed class UISheen : Component
{
    private const float SheenTime = 1.5f;
    private const float SheenDelay = 3;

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

    protected override void OnEnabled() => Apply();
    protected override void OnDisabled() => Object.Need<Image>().Material = null;

    private void Apply() => Object.Need<Image>().Material = Disabled ? null : World.Service<Shared>().Material;

    /// <summary>One for all, so that they shine in step.</summary>
    private sealed class Shared
    {
        public Material Material { get; } = new(World.Current.Service<Assets>().Get<Effect>("effects/sheen"));

        public Shared() => Material.Set("pause", SheenTime + SheenDelay);
    }
}
