namespace Vantorial.Engine;

/// <summary>A component that gets keys and text while it has the focus.</summary>
public interface IKeyHandler
{
    void OnKey(InputEvent.KeyPressed key);
    void OnText(string text);

    /// <summary>An input method shows this text at the cursor; it is not entered yet, and an empty one ends it.</summary>
    void OnTextComposed(string text, int cursor) { }

    /// <summary>The player touched something else, or the window lost the focus, or this object was hidden.</summary>
    void OnFocusLost();
}
