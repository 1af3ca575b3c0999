using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the information that support asks for: version, player and device.</summary>
public sealed class AppInfoModalController : ModalController<AppInfoModalModel>
{
    private const float AnimateDuration = 0.25f;

    private static readonly LocalizedString
        Facts = LocalizedString.Create("APP_INFO_FACTS", "Version: {version} ({config}, {build})\n\nYour ID: {gamerid}\n\nDevice Code: {datsha1}\n"),
        Copied = LocalizedString.Create("APP_INFO_COPIED", "COPIED");

    [Set] public required LayoutRect AlertView { get; init; }
    [Set] public required Group Fade { get; init; }
    [Set] public required Label BodyText { get; init; }
    [Set] public required DarkenButton CopyButton { get; init; }

    protected override void OnCreated()
    {
        base.OnCreated();
        Fade.Opacity = 0;
        AlertView.LocalScale = default;
    }

    public override IEnumerator SetupLayout()
    {
        BodyText.Text = AppInfo.GetAppInfoString($"{Facts}", Facts.Value!);
        if (DebugOptions.ShowDebugOptions) BodyText.Text += AppInfo.GetAppInfoString("\nSpec: {specname}\n{serverurl}\n\nScreenSize: {screensize}\n");
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Fade.FadeTo(1, AnimateDuration, Ease.Out);
        yield return AlertView.ScaleTo(1, AnimateDuration, Ease.Out);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        Fade.FadeTo(0, AnimateDuration, Ease.In);
        yield return AlertView.ScaleTo(0, AnimateDuration, Ease.In);
    }

    public void CopyUserID()
    {
        World.Service<Clipboard>().Text = AppInfo.GetGamerId();
        CopyButton.Object.NeedBelow<Label>().Text = $"{Copied}";
    }

    public void Close() => ModalManager.Instance.PopModal();
}
