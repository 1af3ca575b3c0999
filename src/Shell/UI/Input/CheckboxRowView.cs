using QV.Config;

namespace QV;

/// <summary>A row with a check box, defined by a template.</summary>
public sealed class CheckboxRowView : TemplateAssetView<CheckboxRow>
{
    public CheckboxRow? DataSource => Model;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "checkboxrow.title");
        addImplicit(TemplateSymbolType.String, "checkboxrow.subtitle");
        addImplicit(TemplateSymbolType.Flag, "checkboxrow.check.visible");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        replacements.Add("checkboxrow.title", DataSource?.Title ?? "");
        replacements.Add("checkboxrow.subtitle", DataSource?.Subtitle ?? "");
        replacements.Add("checkboxrow.check.visible", DataSource is { IsChecked: true } ? "YES" : "");
    }
}
