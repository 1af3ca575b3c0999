namespace Vantorial.Engine;

/// <summary>Text that is copied and pasted: <c>world.Service&lt;Clipboard&gt;()</c>. The window puts the system's in its place.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
