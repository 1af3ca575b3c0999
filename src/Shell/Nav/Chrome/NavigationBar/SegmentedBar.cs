using Vantorial.Engine;

namespace QV;

/// <summary>
/// A row of equal buttons with one selected. It only displays the selection: the owner handles presses and sets the
/// selected index. Further buttons are cloned from the first one; surplus buttons are hidden.
/// </summary>
public sealed class SegmentedBar : Component
{
    private int _buttonCount = 1, _selectedIndex;

    /// <summary>The parent of the buttons.</summary>
    [Set] public required HorizontalGroup ButtonLayoutGroup { get; init; }

    public int ButtonCount { get => _buttonCount; set => SetButtonCount(value); }

    /// <summary>-1 for none.</summary>
    public int SelectedIndex { get => _selectedIndex; set => SetSelectedIndex(value); }

    public float SidePadding
    {
        get => ButtonLayoutGroup.Padding.Left;
        set => ButtonLayoutGroup.Padding = ButtonLayoutGroup.Padding with { Left = value, Right = value };
    }

    /// <summary>The visible buttons.</summary>
    public IReadOnlyList<SegmentedBarButton> Buttons => [.. All.Take(_buttonCount)];

    private IEnumerable<SegmentedBarButton> All => ButtonLayoutGroup.Object.Children.Select(child => child.Need<SegmentedBarButton>());

    /// <summary>Also removes all badges.</summary>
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
        // Updates the dividers, since the last button may have a new neighbour.
        SetSelectedIndex(_selectedIndex);
    }

    public void SetSelectedIndex(int index)
    {
        _selectedIndex = index;
        foreach (var (at, button) in All.Index()) button.SetButtonIndex(at, index, _buttonCount);
    }

    /// <summary>Buttons beyond the list keep their text.</summary>
    public void SetButtonText(IEnumerable<string> texts)
    {
        foreach (var (button, text) in All.Zip(texts)) button.SetText(text);
    }

    /// <summary>Indexes out of range are ignored.</summary>
    public void SetButtonBadge(int index, bool onOff, int count)
    {
        if (All.ElementAtOrDefault(index) is not { } button) return;
        button.Badged = onOff;
        button.SetBadgeText(Util.Format("{0:N0}", count));
    }

    public void ResetButtons()
    {
        foreach (var button in All) button.Reset();
    }
}
