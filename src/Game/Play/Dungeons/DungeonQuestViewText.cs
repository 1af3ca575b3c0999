using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the dungeon's name "{display}" and its reward "{reward}".</summary>
public sealed class DungeonQuestViewText : TemplateAssetElement<DungeonQuest>
{
    private NamedFormat? _format;

    public override void Setup(DungeonQuest? model, AssetLoader? loader, ITemplateSource view)
    {
        _format ??= new(Object.Need<Label>(), ["display", "reward"]);
        if (model is null) Object.Need<Label>().Text = "";
        else _format.Fill("DungeonQuestText", () => [$"{model.Display}", $"{model.RewardDisplay}"]);
    }
}
