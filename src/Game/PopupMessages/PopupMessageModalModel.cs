namespace QV;

/// <summary>A configured message, shown above any screen.</summary>
public sealed class PopupMessageModalModel(string popupMessageId) : SceneModel
{
    public string PopupMessageId => popupMessageId;

    /// <summary>
    /// Prevents counting the message again after a refresh or when it reappears from behind another modal.
    /// </summary>
    public bool IsReported { get; set; }

    public override Scene Scene => Scene.PopupMessageModal;
    public override bool IsModal => true;
    public override string AnalyticsDetails => popupMessageId;

    [Place("Popup")]
    public static SceneModel? Open(string id) => ConfigManager.Data.PopupMessages.ContainsKey(id) ? new PopupMessageModalModel(id) : null;
}
