using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows its object depending on whether the player has a guild, a subscription or a linked account.
/// </summary>
public sealed class TemplateAssetShowCondition : TemplateVisibility
{
    [Set] public ShowCondition ShowCondition { get; set; }

    protected override bool IsShown(ITemplateSource view) => UnlockUtils.GetShowConditionUnlock_Deprecated(ShowCondition);
}
