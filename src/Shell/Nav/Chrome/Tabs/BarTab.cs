using Vantorial.Engine;

namespace QV;

/// <summary>A tab of the bar. <c>chrome/tabBar</c> lists all of them.</summary>
public sealed class BarTab : Component
{
    [Set] public TabBar.TabBarButton Button { get; init; }

    /// <summary>The place of the first screen, see <see cref="PlaceAttribute"/>.</summary>
    [Set] public string FirstScreen { get; init; } = "";

    /// <summary>The look while the tab isn't selected.</summary>
    [Set] public required BadgedDarkenButton NormalButton { get; init; }

    /// <summary>The look while the tab is selected.</summary>
    [Set] public required BadgedDarkenButton PressedButton { get; init; }

    public void Badge(int count, bool showsMark)
    {
        // Shown on badges without a number.
        const string Mark = "!";
        NormalButton.BadgeWithCount(count, showsMark, Mark);
        PressedButton.BadgeWithCount(count, showsMark, Mark);
    }
}
