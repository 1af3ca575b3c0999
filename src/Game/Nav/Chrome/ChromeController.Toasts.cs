namespace QV;

/// <summary>Short notes that come and go above everything.</summary>
public sealed partial class ChromeController
{
    public void DismissToasts() { }
}
