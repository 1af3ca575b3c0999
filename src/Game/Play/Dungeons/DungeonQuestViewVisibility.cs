using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object in some phases of the dungeon's event, and always for a dungeon without events.</summary>
public sealed class DungeonQuestViewVisibility : TemplateAssetElement<DungeonQuest>
{
    [Set] public bool ShowIfPreview { get; set; }
    [Set] public bool ShowIfMain { get; set; }
    [Set] public bool ShowIfRecap { get; set; }

    public override void Setup(DungeonQuest? model, AssetLoader? loader, ITemplateSource view) =>
        Object.Active = model is not null && new ActivityState(model.Gate2).Phase switch
        {
            EventPhase.NonEvent => true,
            EventPhase.Main => ShowIfMain,
            EventPhase.Preview => ShowIfPreview,
            EventPhase.Recap => ShowIfRecap,
            _ => false,
        };
}
