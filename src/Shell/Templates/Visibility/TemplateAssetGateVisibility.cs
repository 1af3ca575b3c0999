using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while a gate is open.</summary>
public sealed class TemplateAssetGateVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.Gates)] public string Gates { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string Invert { get; set; } = "";

    /// <summary>Whether it also shows while the gate is visible but locked.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string AllowLockedState { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) =>
        UnlockUtils.HandleGate(TemplateUtilities.NeedGate(view.Value(Gates)), forUnlock: !view.Flag(AllowLockedState)) != view.Flag(Invert);
}
