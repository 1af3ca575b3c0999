using System.Numerics;

namespace Vantorial.Engine.Tests.Text;

/// <summary>Lays out texts with the game's fonts, 10 units high, without a scene.</summary>
public abstract class TextLayoutFixture : IDisposable
{
    private protected readonly World World = new(new ManualTime());

    public void Dispose() => World.Dispose();

    private protected TextLayout Set(string text, float width = float.PositiveInfinity, float height = float.PositiveInfinity,
        TextStyle? style = null, TextSprites? sprites = null)
    {
        style ??= new TextStyle { Size = 10, Align = LayoutAlign.UpperLeft };
        return new(World.Service<Fonts>(), text, style.Value, new(width, height), sprites);
    }

    private protected static Vector2 MiddleOf(TextLayout layout, int index)
    {
        var box = layout.BoxOf(layout.LineOf(index).Line, index, index + 1)!.Value;
        return new(box.MidX, box.MidY);
    }
}
