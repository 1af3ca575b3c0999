using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a hero as an animated figure with its ambient effect, as large as the space allows.</summary>
public sealed class AnimatedHero : Component
{
    private AsyncSkeleton _skeleton = null!;
    private Routine? _fitting;

    [Set] public required Figure Figure { get; init; }

    /// <summary>The maximum scale of small heroes.</summary>
    [Set] public float LargestScale { get; init; } = 1.7f;

    /// <summary>Room for the figure, in units.</summary>
    [Set]
    public Vector2 Room
    {
        get;
        set
        {
            field = value;
            Fit();
        }
    }

    /// <summary>Whether the figure is loaded.</summary>
    public bool IsLoaded => Figure.Data is not null;

    public void Setup(Profile.Hero hero, bool hasAmbientFx = true) => Setup(hero.HeroAsset, hasAmbientFx);

    public void Setup(HeroAsset art, bool hasAmbientFx = true)
    {
        _skeleton.Setup(art.BundleId, art.GetAnimAssetPath(), AssetType.HeroAnimated);
        Figure.Object.GetOrAdd<AsyncAmbientFX>().Setup(art.BundleId, hasAmbientFx ? art.GetAmbientFxAssetPath() : "", AssetType.HeroAmbientFX);
        Fit();
    }

    public void Reset()
    {
        _fitting?.Stop();
        _skeleton.Reset();
        Figure.Object.Get<AsyncAmbientFX>()?.Reset();
    }

    protected override void OnCreated() => _skeleton = Figure.Object.GetOrAdd<AsyncSkeleton>();

    protected override void OnEnabled() => Fit();

    private void Fit()
    {
        if (!Object.ActiveInTree || Room == default) return;
        _fitting?.Stop();
        _fitting = StartRoutine(FitWhenLoaded());
    }

    private IEnumerator FitWhenLoaded()
    {
        while (!IsLoaded) yield return null;
        var size = Figure.Bounds;
        Figure.Transform.LocalScale = new(MathF.Min(LargestScale, MathF.Min(Room.X / MathF.Max(1, size.Width), Room.Y / MathF.Max(1, size.Height))));
    }
}
