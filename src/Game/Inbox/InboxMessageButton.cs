using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it claim the opened letter, and close it.</summary>
public abstract class InboxMessageButton : TemplateAssetElement<InboxMessage>
{
    /// <summary>Shows the text that the letter's layout defines. If that is empty, it keeps its own.</summary>
    [Set] public Label? Text { get; init; }

    protected InboxMessageLayout? Layout { get; private set; }

    public override void Setup(InboxMessage? model, AssetLoader? loader, ITemplateSource view)
    {
        Layout = ConfigManager.Data.InboxMessageLayouts?.GetValueOrDefault(model?.InboxMessageLayoutId ?? "");
        if (Text.Live() is { } label && $"{Layout?.ButtonText}" is { Length: > 0 } text) label.Text = text;
        Object.Need<DarkenButton>().Setup(_ => StartRoutine(PerformClaim(model!)), null, model?.InboxMessageLayoutId);
    }

    /// <summary>Claims a letter that is open. Errors are shown by the transport.</summary>
    internal static IEnumerator Claim(InboxMessage message)
    {
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, "");
        try { yield return ThriftServer.Instance.Send(new ClaimInboxMessageRequest(message.Id)); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
        Analytics.Instance.InboxClaim(message);
        foreach (var present in message.Rewards) LootUtils.PlayArrival(present.Type, present.Id);
    }

    /// <summary>Called when the letter is claimed.</summary>
    protected abstract void Close();

    private IEnumerator PerformClaim(InboxMessage message)
    {
        using (BlockableEventSystem.Instance.SceneInputBlocker())
        using (BlockableEventSystem.Instance.ModalInputBlocker())
            yield return Claim(message);
        Close();
    }
}
