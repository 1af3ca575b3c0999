using Vantorial.Engine;

namespace QV;

/// <summary>A button that opens a page.</summary>
public sealed class OpenUrlButton : DarkenButton
{
    /// <summary>A web address, or the name of a page on the game's server.</summary>
    [Set] public string Url { get; set; } = "";

    protected override void OnFirstFrame() => Setup(_ =>
    {
        if (Url != "") URLHelper.OpenURL(Url);
    });
}
