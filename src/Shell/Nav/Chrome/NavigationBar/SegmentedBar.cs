using Vantorial.Engine;

namespace QV;

/// <summary>
/// A row of equal buttons, one of which is lit. It only shows them: who uses it sets up their presses and says which one is
/// selected. More buttons than before are copies of the first one; those that are not needed hide.
/// </summary>
public sealed class SegmentedBar : Component
{
    private int _buttonCount = 1, _selectedIndex;

    /// <summary>Its children are the buttons.</summary>
    [Set] public required HorizontalGroup ButtonLayoutGroup { get; init; }

    public int ButtonCount { get => _buttonCount; set => SetButtonCount(value); }

    /// <summary>-1 for none.</summary>
    public int SelectedIndex { get => _selectedIndex; set => SetSelectedIndex(value); }

    public float SidePadding
    {
        get => ButtonLayoutGroup.Padding.Left;
        set => ButtonLayoutGroup.Padding = ButtonLayoutGroup.Padding with { Left = value, Right = value };
    }

    /// <summary>Those in use.</summary>
    public IReadOnlyList<SegmentedBarButton> Buttons => [.. All.Take(_buttonCount)];

    private IEnumerable<SegmentedBarButton> All => ButtonLayoutGroup.Object.Children.Select(child => child.Need<SegmentedBarButton>());

    /// <summary>Takes all badges away.</summary>
    public void SetButtonCount(int count)
    {
        _buttonCount = count;
        var row = ButtonLayoutGroup.Object;
        while (row.Children.Count < count) row.Children[0].Copy(row);
        foreach (var (index, button) in All.Index())
        {
            button.Object.Active = index < count;
            button.ResetBadge();
        }
        // Who was the last one now has a neighbour.
        SetSelectedIndex(_selectedIndex);
    }

    public void SetSelectedIndex(int index)
    {
        _selectedIndex = index;
        foreach (var (at, button) in All.Index()) button.SetButtonIndex(at, index, _buttonCount);
    }

    /// <summary>Buttons without a text of their own keep what they had.</summary>
    public void SetButtonText(IEnumerable<string> texts)
    {
        foreach (var (button, text) in All.Zip(texts)) button.SetText(text);
    }

    /// <summary>A button that there is not has no badge either.</summary>
    public void SetButtonBadge(int index, bool onOff, int count)
    {
        if (All.ElementAtOrDefault(index) is not { } button) return;
        button.Badged = onOff;
        button.SetBadgeText($"{count}");
    }

    public void ResetButtons()
    {
        foreach (var button in All) button.Reset();
    }
}
