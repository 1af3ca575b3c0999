using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A slot for a hero, a relic or a scroll: free, taken or still locked.</summary>
public sealed class TeamSlot : Component
{
    /// <summary>How a selected slot moves: units up, size and seconds.</summary>
    private const float LiftHeight = 11, LiftScale = 1.08f, LiftSeconds = 0.15f;

    private Vector2? _place;
    private bool _isLifted;

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required SceneObject Free { get; init; }

    /// <summary>The card of the item, or its parent.</summary>
    [Set] public required SceneObject Taken { get; init; }

    [Set] public required SceneObject Locked { get; init; }

    /// <summary>The part of the free slot that invites a press.</summary>
    [Set] public required SceneObject PlusImage { get; init; }

    /// <summary>Shows when a locked slot unlocks.</summary>
    [Set] public Label? LockedText { get; init; }

    /// <summary>The labels with the kind of item that the slot is for.</summary>
    [Set] public List<Label> KindTexts { get; init; } = [];

    /// <summary>Marks the selected slot.</summary>
    [Set] public SceneObject? Selection { get; init; }

    /// <summary>The button that empties the selected slot.</summary>
    [Set] public DarkenButton? RemoveButton { get; init; }

    /// <param name="canFill">Whether a press selects an item for the slot.</param>
    public void ShowFree(bool canFill)
    {
        Show(Free);
        (PlusImage.Active, Button.Enabled) = (canFill, canFill);
    }

    /// <param name="canPress">Whether a press explains the lock.</param>
    public void ShowLocked(string text, bool canPress)
    {
        Show(Locked);
        Button.Enabled = canPress;
        if (LockedText.IsAlive()) LockedText.Text = text;
    }

    /// <summary>Shows the card in the slot.</summary>
    public void ShowTaken()
    {
        Show(Taken);
        Button.Enabled = true;
    }

    /// <param name="analyticsDetails">The name of the press. By default, that of the slot.</param>
    public void SetupPresses(Action press, Action? longPress = null, string? analyticsDetails = null)
    {
        Button.Setup(_ => press(), analyticsDetails: analyticsDetails);
        Button.LongPressEnabled = longPress is not null;
        Button.SetupLongClick(longPress is null ? null : _ => longPress(), analyticsDetails: analyticsDetails);
    }

    /// <summary>Lifts a selected slot, and marks it. A slot with a card also gets a button to remove it.</summary>
    public void Select(bool isSelected, Action remove)
    {
        if (Selection.IsAlive()) Selection.Active = isSelected;
        if (RemoveButton.IsAlive())
        {
            RemoveButton.Object.Active = isSelected && Taken.Active;
            RemoveButton.Setup(_ => remove());
        }
        if (isSelected == _isLifted) return;
        _isLifted = isSelected;
        _place ??= Rect.AnchoredPosition;
        Rect.CancelTweens();
        Rect.MoveTo(_place.Value + new Vector2(0, isSelected ? LiftHeight : 0), LiftSeconds, Ease.BackOut);
        Rect.ScaleTo(isSelected ? LiftScale : 1, LiftSeconds, Ease.BackOut);
    }

    private void Show(SceneObject state)
    {
        (Free.Active, Taken.Active, Locked.Active) = (state == Free, state == Taken, state == Locked);
        // The previous card may still have been moving.
        Taken.Rect.CancelTweens();
        (Taken.Rect.AnchoredPosition, Taken.Rect.LocalScale) = (Vector2.Zero, Vector3.One);
    }
}
