using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Something that a new rank brings.</summary>
public sealed class RankUpLine : Component
{
    [Set] public required Label Text { get; init; }
    [Set] public required AsyncImage Picture { get; init; }

    /// <summary>Separates the line from the one above it.</summary>
    [Set] public required SceneObject Rule { get; init; }

    /// <summary>Amounts beside a picture are larger than sentences.</summary>
    [Set] public float AmountSize { get; init; } = 22;

    public void Setup(string text, Asset? picture, bool hasRule)
    {
        Text.Text = text;
        if (picture is not null) Text.FontSize = AmountSize;
        Picture.Object.Active = picture is not null;
        Picture.Setup(picture);
        Rule.Active = hasRule;
    }
}
