using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Hides a part of a row while there is nothing to show, and lets it grow when the row gets another player or guild.</summary>
public abstract class StandingRowScale<T> : TemplateAssetElement<T> where T : class
{
    private const float SecondsPerUnit = 0.5f;

    private T? _lastPositionInfo;
    private Routine? _growRoutine;

    /// <summary>Whether the part is shown only while the row has no data.</summary>
    [Set] public bool Invert { get; set; }

    /// <summary>Whether the row is only updated. Rows that scroll into view don't grow.</summary>
    public bool AlreadyOnScreen { get; set; }

    private float Hidden => Invert ? 1 : 0;
    private float Shown => Invert ? 0 : 1;

    public override void Setup(T? model, AssetLoader? loader, ITemplateSource view)
    {
        _growRoutine?.Stop();
        if (model is null) SetHeight(Hidden);
        else if (!AlreadyOnScreen) SetHeight(Shown);
        else
        {
            if (_lastPositionInfo is null || IdOf(model) is not { } id || IdOf(_lastPositionInfo) is { } last && last != id) SetHeight(Hidden);
            _growRoutine = StartRoutine(Grow());
        }
        _lastPositionInfo = model;
    }

    /// <summary>Returns the id of the player or guild; null without one.</summary>
    protected abstract string? IdOf(T model);

    private IEnumerator Grow()
    {
        for (var height = Object.Transform.LocalScale.Y; height != Shown;)
        {
            height = Shown > height ? MathF.Min(Shown, height + Clock.Delta / SecondsPerUnit) : MathF.Max(Shown, height - Clock.Delta / SecondsPerUnit);
            SetHeight(height);
            yield return null;
        }
    }

    private void SetHeight(float height) => Object.Transform.LocalScale = new(1, height, 1);
}
