using Vantorial.Engine;

namespace QV;

/// <summary>Opens the chat with another player in the companion app. The screen names that player in a cookie.</summary>
public sealed class TemplateButtonQuorvikOneToOneChat : TemplateButtonQuorvik
{
    private string _gamerId = "";

    protected override string? AnalyticsDetails => $"QuorvikOneToOneChat{AnalyticsFromScene}_{AnalyticsFromInfo}";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        const string Key = TemplateButtonQuorvikOpen.CookieKeyTargetGamerId;
        var modal = ModalManager.Instance.ModalController?.SceneModel;
        _gamerId = modal is null ? SceneModel.CurrentSceneCookie("", null, Key) : modal.Cookie("", null, Key);
        World.Log.Info($"Quorvik one-to-one from {(modal is null ? "Scene" : "Modal")} {_gamerId}");
        base.Setup(assetLoader, view, source);
    }

    public override void OnButtonPressed(object? param)
    {
        if (_gamerId == "") return;
        Log(OpenAction.OneToOneChat, App, $"{OpenAction.OneToOneChat}", _gamerId);
        TheQuorvikManager.Instance.Open1to1Chat(_gamerId);
    }
}
