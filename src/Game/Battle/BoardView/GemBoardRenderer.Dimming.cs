using System.Collections;
using Vantorial.Engine;

namespace QV;

public sealed partial class GemBoardRenderer
{
    private Routine? _dimmingCR;
    private Color _tileColor = Color.White;

    /// <summary>The current darkness of the board.</summary>
    public float CurrentIntensity { get; private set; }

    public IEnumerator DimBase(float duration) => ChangeBase(MaxDim, duration);

    public IEnumerator UnDimBase(float duration) => ChangeBase(MinDim, duration);

    /// <summary>Brightens some gems of a dimmed board, after the current fade has ended.</summary>
    /// <param name="amount">1 restores their full brightness.</param>
    public IEnumerator UnDimGems(float amount, float duration, IReadOnlyList<BoardGem> gems)
    {
        while (_dimmingCR is { Ended: false }) yield return null;
        var dimming = _dimmingCR = StartRoutineFast(ChangeGemsIntensity(MaxDim + (MinDim - MaxDim) * amount, duration, gems));
        if (dimming is null) yield break;
        yield return dimming;
        if (_dimmingCR == dimming) _dimmingCR = null;
    }

    /// <param name="dimTiles">Whether the tiles change with the gems.</param>
    public IEnumerator ChangeBaseIntensity(float target, float duration, bool dimTiles)
    {
        var (start, end) = (CurrentIntensity, Clock.Time + duration);
        while (Clock.Time < end)
        {
            CurrentIntensity = target + (start - target) * PartLeft(end, duration);
            if (target < start) LightenAllGems(DimColor(CurrentIntensity), dimTiles);
            else SetAllGemColors(DimColor(CurrentIntensity), dimTiles);
            yield return null;
        }
        CurrentIntensity = target;
        SetAllGemColors(DimColor(CurrentIntensity), dimTiles);
    }

    public IEnumerator ChangeGemsIntensity(float target, float duration, IReadOnlyList<BoardGem> gems)
    {
        var (start, end) = (CurrentIntensity, Clock.Time + duration);
        while (Clock.Time < end)
        {
            SetGemColors(gems, DimColor(target + (start - target) * PartLeft(end, duration)));
            yield return null;
        }
        SetGemColors(gems, DimColor(target));
    }

    public void SetAllGemColors(Color color, bool dimTiles)
    {
        if (dimTiles) SetTileColor(color);
        foreach (var view in _gems.Values)
            if (view.IsAlive()) view.SetColor(color);
    }

    /// <summary>Keeps gems that are lighter already.</summary>
    private void LightenAllGems(Color color, bool dimTiles)
    {
        if (dimTiles) SetTileColor(color);
        foreach (var view in _gems.Values)
            if (view.IsAlive() && view.Color.R < color.R) view.SetColor(color);
    }

    public void SetSomeGemColors(IReadOnlyList<GemRenderer?> views, Color color)
    {
        for (var i = 0; i < views.Count; i++)
            if (views[i].IsAlive()) views[i]!.SetColor(color);
    }

    /// <summary>Dims gems like the board, since new ones have full brightness.</summary>
    public void RedimSomeGems(IReadOnlyList<BoardGem> gems) => SetGemColors(gems, DimColor(CurrentIntensity));

    private IEnumerator ChangeBase(float target, float duration)
    {
        _dimmingCR?.Stop();
        var dimming = _dimmingCR = StartRoutineFast(ChangeBaseIntensity(target, duration, dimTiles: true));
        if (dimming is null) yield break;
        // A later change may have stopped this one.
        while (!dimming.Ended) yield return null;
        if (_dimmingCR == dimming) _dimmingCR = null;
    }

    private void SetGemColors(IReadOnlyList<BoardGem> gems, Color color)
    {
        for (var i = 0; i < gems.Count; i++) GetGemRenderer(gems[i])?.SetColor(color);
    }

    private void SetTileColor(Color color)
    {
        if (_tileColor == color) return;
        _tileColor = color;
        ColorTiles();
    }

    private void ColorTiles()
    {
        if (TileSpriteMaterial?.Has("color") == true) TileSpriteMaterial.Set("color", _tileColor);
        else
            foreach (var tile in _tiles)
                if (tile.GetBelow<Drawable>() is { } picture) picture.Color = _tileColor;
    }

    private float PartLeft(double end, float duration) => Math.Clamp((float)((end - Clock.Time) / duration), 0, 1);

    private static Color DimColor(float intensity) => Color.Lerp(Color.White, Color.Black, Math.Clamp(intensity, 0, 1));
}
