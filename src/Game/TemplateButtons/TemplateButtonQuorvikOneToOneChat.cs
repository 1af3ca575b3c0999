using Vantorial.Engine;

namespace QV;

/// <summary>Opens the chat with another player in the companion app. The screen names that player in a cookie.</summary>
public sealed class TemplateButtonQuorvikOneToOneChat : TemplateButtonQuorvik
{
    /// <summary>The cookie with the id of the other player.</summary>
    public const string TargetCookie = "QuorvikTargetGamerId";

    private string _gamerId = "";

    protected override string? AnalyticsDetails => $"QuorvikOneToOneChat{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _gamerId = ModalManager.Instance.ModalController?.SceneModel is { } modal ? modal.Cookie("", null, TargetCookie) : SceneModel.CurrentSceneCookie("", null, TargetCookie);
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param)
    {
        if (_gamerId == "") return;
        Log(OpenAction.OneToOneChat, App, $"{OpenAction.OneToOneChat}", _gamerId);
        TheQuorvikManager.Instance.Open1to1Chat(_gamerId);
    }
}
