using Vantorial.Engine;

namespace QV;

/// <summary>
/// Content for the middle of the bar: a title above two icons with a text each. Empty parts take no space.
/// </summary>
public sealed class NavigationBarMiddleTextImage : Component, ITemplateSource
{
    [Set] public required Label Title { get; init; }
    [Set] public required Image LeftImage { get; init; }
    [Set] public required Label LeftSubtitle { get; init; }
    [Set] public required Image RightImage { get; init; }
    [Set] public required Label RightSubtitle { get; init; }
    [Set] public required SceneObject LeftPadding { get; init; }
    [Set] public required SceneObject MiddlePadding { get; init; }
    [Set] public required SceneObject RightPadding { get; init; }

    public void UpdatePadding()
    {
        LeftPadding.Active = LeftImage.Object.Active || LeftSubtitle.Object.Active;
        RightPadding.Active = RightImage.Object.Active || RightSubtitle.Object.Active;
        MiddlePadding.Active = LeftPadding.Active && RightPadding.Active;
    }

    public string GetReplacement(string symbol, bool isString) => symbol;
}
