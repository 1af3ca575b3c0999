namespace Vantorial.Engine;

/// <summary>Pictures that stand among letters. The game says which ones there are: <c>world.Provide(new …)</c>.</summary>
public class TextSprites
{
    /// <summary>For <c>&lt;sprite=NAME&gt;</c>.</summary>
    public virtual Picture? FindSprite(string name) => null;

    /// <summary>For letters that are shown as one picture: the picture, and how many UTF-16 units it stands for.</summary>
    public virtual (Picture? Picture, int Length) FindEmoji(string text, int at) => default;
}
