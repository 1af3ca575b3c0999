using Vantorial.Engine;

namespace QV;

/// <summary>Opens a configured message when its object is enabled, and reports the hint that continues the tutorial.</summary>
public sealed class ShowTutorialPopup : Component
{
    [Set] public string PopupId { get; set; } = "";
    [Set] public string HintId { get; set; } = "";

    protected override void OnEnabled()
    {
        if (ConfigManager.Data.PopupMessages.ContainsKey(PopupId)) ModalManager.Instance.PushModal(new PopupMessageModalModel(PopupId));
        else World.Log.Warning($"Config did not contain PopupMessage:{PopupId}");
        TutorialManager.ReportHint(HintId);
    }
}
