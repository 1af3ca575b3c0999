using System.Text;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows developers why this message is displayed.</summary>
public sealed class PopupMessageDebugText : TemplateAssetElement<PopupMessage>
{
    public override void Setup(PopupMessage? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model is null) return;
        var text = new StringBuilder($"{model.PopupMessageId}\n\n");
        if (model.Gate2 is { } gate)
        {
            text.AppendJoin("", UnlockUtils.GetEventIds(gate).Select(id => $"{id}, ")).Append('\n');
            if (UnlockUtils.GetRankUnlockInfo(gate).Show is > 0 and var rank) text.Append($"Rank {rank}\n");
        }
        text.Append($"Display Order: {model.DisplayOrder}\nRepeat Seconds: {model.RepeatSeconds}\nMax Shown: {model.MaxShown}\n");
        Object.Need<Label>().Text = text.ToString();
    }
}
