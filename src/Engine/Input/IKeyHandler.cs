namespace Vantorial.Engine;

/// <summary>A component that receives keys and text while it has the keyboard focus.</summary>
public interface IKeyHandler
{
    void OnKey(InputEvent.KeyPressed key);
    void OnText(string text);

    /// <summary>Shows text that an input method is still composing. An empty text ends the composition.</summary>
    void OnTextComposed(string text, int cursor) { }

    /// <summary>Called when the player touches another object, a dialog opens, or this object is hidden.</summary>
    void OnFocusLost();
}
