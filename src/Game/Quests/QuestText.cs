using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the quest's texts and numbers: "{progress:N0} of {quantity:N0}".</summary>
public sealed class QuestText : QuestElement
{
    private NamedFormat? _format;

    public void Init() => _format ??= new(Object.Need<Label>(), ["name", "context", "desc", "progress", "quantity", "missing"]);

    public override void Setup(AssetLoader? loader, Quest quest, QuestInfo? info, Component source)
    {
        Init();
        var progress = info?.Progress ?? 0;
        var missing = info is null ? 0 : Math.Max(0, quest.Quantity - progress);
        _format!.Fill(nameof(QuestText), () => [quest.Display, quest.Context, quest.Description, progress, quest.Quantity, missing]);
    }
}
