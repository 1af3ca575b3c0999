using Vantorial.Engine;

namespace QV;

public sealed class SegmentedBarButton : Component
{
    /// <summary>The outline width of the selected button's text.</summary>
    private const float SelectedOutline = 1;

    [Set] public required DarkenButton DarkenButton { get; init; }
    [Set] public required Label Text { get; init; }
    [Set] public required Image SelectedImage { get; init; }
    [Set] public required Image DividerRight { get; init; }
    [Set] public required SceneObject BadgeIcon { get; init; }
    [Set] public required Label BadgeText { get; init; }

    /// <summary>The parent of objects that a screen adds to the button.</summary>
    [Set] public required SceneObject ItemPlaceholder { get; init; }

    [Set] public Color NormalTextColor { get; init; } = Color.White;
    [Set] public Color SelectedTextColor { get; init; } = Color.White;

    public bool Badged { get => BadgeIcon.Active; set => BadgeIcon.Active = value; }

    public void SetText(string text) => Text.Text = text;

    public void SetBadgeText(string text) => BadgeText.Text = text;

    public void ResetBadge() => Badged = false;

    public void Reset()
    {
        ResetBadge();
        DarkenButton.Reset();
        SelectedImage.Color = Color.White;
        SetText("");
        ItemPlaceholder.Transform.DestroyChildren();
    }

    /// <summary>A divider is shown only between two buttons that aren't selected.</summary>
    public void SetButtonIndex(int index, int selectedIndex, int buttonCount)
    {
        var isSelected = index == selectedIndex;
        SelectedImage.Object.Active = isSelected;
        DividerRight.Object.Active = !isSelected && index + 1 != selectedIndex && index < buttonCount - 1;
        Text.Color = isSelected ? SelectedTextColor : NormalTextColor;
        Text.Outline = isSelected ? SelectedOutline : 0;
    }
}
