using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A slot for a hero, a relic or a scroll. It can be pressed unless it is locked, even if it is empty.</summary>
public sealed class TeamSlot : Component
{
    public enum State { Free, Taken, Locked }

    private static readonly Color Dark = new(0.45f, 0.45f, 0.45f);

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required SceneObject Free { get; init; }
    [Set] public required SceneObject Taken { get; init; }
    [Set] public required SceneObject Locked { get; init; }

    /// <summary>Shows when a locked slot unlocks.</summary>
    [Set] public Label? LockedText { get; init; }

    /// <summary>The icon of the item, for slots without a card.</summary>
    [Set] public AsyncImage? Icon { get; init; }

    /// <summary>Marks the selected slot.</summary>
    [Set] public SceneObject? Selection { get; init; }

    /// <summary>The button that empties the selected slot.</summary>
    [Set] public DarkenButton? RemoveButton { get; init; }

    /// <param name="remove">Null for a place without a card.</param>
    public void Select(bool isSelected, Action? remove)
    {
        if (Selection.IsAlive()) Selection.Active = isSelected;
        if (!RemoveButton.IsAlive()) return;
        RemoveButton.Object.Active = isSelected && remove is not null;
        RemoveButton.Setup(_ => remove?.Invoke());
        if (isSelected) Object.SiblingIndex = Object.Parent!.Children.Count - 1;
    }

    /// <param name="isDark">Whether the item in the slot has no effect.</param>
    public void Show(State state, string lockedText = "", Asset? icon = null, bool isDark = false)
    {
        (Free.Active, Taken.Active, Locked.Active) = (state == State.Free, state == State.Taken, state == State.Locked);
        Button.Enabled = state != State.Locked;
        if (LockedText.IsAlive()) LockedText.Text = lockedText;
        if (!Icon.IsAlive()) return;
        Icon.SetStartingColor(isDark ? Dark : Color.White);
        Icon.Setup(icon);
    }

    public void SetupPresses(Action press, Action? longPress = null)
    {
        Button.Setup(_ => press());
        Button.LongPressEnabled = longPress is not null;
        Button.SetupLongClick(longPress is null ? null : _ => longPress());
    }

    /// <summary>Places a card in the slot.</summary>
    public void Hold(SceneObject card)
    {
        card.SetParent(Taken);
        card.Rect.Fill();
    }
}
