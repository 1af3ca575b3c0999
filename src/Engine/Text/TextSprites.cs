namespace Vantorial.Engine;

/// <summary>Provides the pictures that can be used in texts: <c>world.Provide(new …)</c>.</summary>
public class TextSprites
{
    /// <summary>Returns the picture for <c>&lt;sprite=NAME&gt;</c>.</summary>
    public virtual Picture? FindSprite(string name) => null;

    /// <summary>Returns the picture of an emoji and its length in UTF-16 units.</summary>
    public virtual (Picture? Picture, int Length) FindEmoji(string text, int at) => default;
}
