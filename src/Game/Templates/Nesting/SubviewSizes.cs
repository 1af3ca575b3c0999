using Vantorial.Engine;

namespace QV;

/// <summary>What a rectangle asks for on behalf of the template in it; nothing while it is empty.</summary>
internal sealed class SubviewSizes
{
    private readonly float[,] _sizes = new float[Enum.GetValues<LayoutSize>().Length, 2];

    public float this[LayoutSize size, Axis axis] => _sizes[(int)size, (int)axis];

    public void Measure(TemplateAssetView? content, Axis axis)
    {
        foreach (var size in Enum.GetValues<LayoutSize>())
            _sizes[(int)size, (int)axis] = content.Live() is { } view ? view.World.Layout.Ask(view.Rect, size, axis, otherwise: 0, out _) : 0;
    }
}
