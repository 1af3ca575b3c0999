using Vantorial.Engine;

namespace QV;

/// <summary>Marks the label whose text decides the height of a chat row. The row's template has room for one line.</summary>
public sealed class GuildChatMessageSizingText : Component
{
    private float? _lineHeight;

    /// <summary>Returns by how much the text exceeds one line.</summary>
    public float ExtraHeight(string text)
    {
        var (label, width) = (Object.Need<Label>(), Object.Need<LimitedWidth>().MaxWidth);
        var original = label.Text;
        _lineHeight ??= HeightOf("X");
        var extra = MathF.Max(0, HeightOf(text) - _lineHeight.Value);
        label.Text = original;
        return extra;

        float HeightOf(string content)
        {
            label.Text = content;
            return label.GetPreferredSize(width).Y;
        }
    }
}
