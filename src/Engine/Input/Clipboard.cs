namespace Vantorial.Engine;

/// <summary>The clipboard: <c>world.Service&lt;Clipboard&gt;()</c>. The desktop host replaces it with the system clipboard.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
