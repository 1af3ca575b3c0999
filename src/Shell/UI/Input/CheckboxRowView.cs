using QV.Config;

namespace QV;

/// <summary>A row with a check box, defined by a template.</summary>
public sealed class CheckboxRowView : TemplateAssetView<CheckboxRow>
{
    private static readonly ViewSymbols<CheckboxRow?> Symbols = new()
    {
        { "checkboxrow.title", static row => row?.Title },
        { "checkboxrow.subtitle", static row => row?.Subtitle },
        { "checkboxrow.check.visible", static row => row is { IsChecked: true } },
    };

    public CheckboxRow? DataSource => Model;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);
}
