namespace QV;

/// <summary>A message of the configuration, over any screen.</summary>
public sealed class PopupMessageModalModel(string popupMessageId) : SceneModel
{
    public string PopupMessageId => popupMessageId;

    /// <summary>It counts once, however often it is refreshed, and also when it comes back from behind another modal.</summary>
    public bool IsReported { get; set; }

    public override Scene Scene => Scene.PopupMessageModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => popupMessageId;

    [Place("Popup")]
    public static SceneModel? Open(string id) => ConfigManager.Data.PopupMessages.ContainsKey(id) ? new PopupMessageModalModel(id) : null;
}
