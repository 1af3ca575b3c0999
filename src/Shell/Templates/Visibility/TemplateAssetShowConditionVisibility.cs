using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Like <see cref="TemplateAssetShowCondition"/>, but reads the condition from a symbol.</summary>
public sealed class TemplateAssetShowConditionVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.ShowCondition)] public string ShowCondition { get; set; } = "";

    protected override bool IsShown(ITemplateSource view) =>
        view.Value(ShowCondition) is not { Length: > 0 } condition || UnlockUtils.GetShowConditionUnlock_Deprecated(EnumUtils.Parse<ShowCondition>(condition));
}
