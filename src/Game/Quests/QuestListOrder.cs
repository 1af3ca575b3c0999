using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves completed quests to the top of the list beside it, and claimed ones to its end.</summary>
public sealed class QuestListOrder : TemplateAssetElement
{
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        // The sort is stable, so all others keep the order of the configuration.
        foreach (var (index, row) in Object.Children.OrderBy(static row => PlaceOf(row.GetBelow<QuestView>(inactiveToo: true)?.Info)).ToList().Index())
            row.SiblingIndex = index;
    }

    private static int PlaceOf(QuestInfo? info) => info is { Claimable: true } ? 0 : info is { Status: QuestStatus.Completed } ? 2 : 1;
}
