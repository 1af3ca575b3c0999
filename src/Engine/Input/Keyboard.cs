namespace Vantorial.Engine;

/// <summary>Sends keys and text to the component with the keyboard focus, and detects the keys of dialogs: the back key and Enter.</summary>
public sealed class Keyboard
{
    private bool _escapeIsTaken, _enterIsHeld;

    /// <summary>The component with the focus, or null. While there is one, the window accepts text and shows its input method.</summary>
    public IKeyHandler? Focused { get; private set; }

    /// <summary>Whether the back key (Escape) was released in this frame and no text field used it.</summary>
    public bool BackReleased { get; private set; }

    /// <summary>Whether Enter was pressed in this frame and no text field used it. Holding it counts once.</summary>
    public bool EnterPressed { get; private set; }

    /// <summary>Moves the focus, or removes it for null. The previous handler gets <see cref="IKeyHandler.OnFocusLost"/>.</summary>
    public void Focus(IKeyHandler? handler)
    {
        if (handler == Focused) return;
        var previous = Focused;
        Focused = handler;
        if (previous is Component component && component.IsAlive()) RunSafely(component, () => previous.OnFocusLost());
    }

    internal void BeginFrame()
    {
        BackReleased = EnterPressed = false;
        if (Focused is Component { IsRunning: false }) Focus(null);
    }

    /// <summary>Removes the focus after a press outside of the focused field.</summary>
    internal void Pressed(SceneObject? hit)
    {
        if (Focused is not Component focused) return;
        for (var current = hit; current is not null; current = current.Parent)
            if (current == focused.Object) return;
        Focus(null);
    }

    internal void Deliver(InputEvent happened, bool enabled)
    {
        switch (happened)
        {
            case InputEvent.KeyPressed { Key: Key.Escape } when Focused is null:
                break;
            case InputEvent.KeyPressed { Key: Key.Enter } when Focused is null:
                EnterPressed |= enabled && !_enterIsHeld;
                _enterIsHeld = true;
                break;
            case InputEvent.KeyReleased { Key: Key.Enter }:
                _enterIsHeld = false;
                break;
            case InputEvent.KeyReleased { Key: Key.Escape }:
                BackReleased |= enabled && !_escapeIsTaken;
                _escapeIsTaken = false;
                break;
            case InputEvent.WindowFocus focus:
                // Players look something up in another window and write on. Only what an input method was composing is gone.
                if (!focus.Gained && Focused is Component left) RunSafely(left, () => ((IKeyHandler)left).OnTextComposed("", 0));
                break;
            default:
                if (enabled && Focused is Component component) RunSafely(component, () => Notify((IKeyHandler)component, happened));
                break;
        }
    }

    private void Notify(IKeyHandler handler, InputEvent happened)
    {
        switch (happened)
        {
            case InputEvent.KeyPressed key:
                _escapeIsTaken |= key.Key == Key.Escape;
                _enterIsHeld |= key.Key == Key.Enter;
                handler.OnKey(key);
                break;
            case InputEvent.TextEntered text:
                handler.OnText(text.Text);
                break;
            case InputEvent.TextComposed composed:
                handler.OnTextComposed(composed.Text, composed.Cursor);
                break;
        }
    }

    private static void RunSafely(Component component, Action step)
    {
        try { step(); }
        catch (Exception error) { component.World.Report(error, component); }
    }
}
