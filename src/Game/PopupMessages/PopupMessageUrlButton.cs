using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a web page and keeps the message open.</summary>
public sealed class PopupMessageUrlButton : PopupMessageButton
{
    [Set, TemplateSymbol(TemplateSymbolType.URL)] public string TargetUrl { get; set; } = "";

    protected override string Subject => TargetUrl;

    protected override void Press(string subject)
    {
        LogNavigationTo("", subject);
        URLHelper.OpenURL(subject);
    }
}
