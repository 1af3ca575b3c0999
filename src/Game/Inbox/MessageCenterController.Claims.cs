using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

// What happens when the player presses a row, or claims everything.
public sealed partial class MessageCenterController
{
    private static readonly LocalizedString MESSAGE_CENTER_MODAL_CLAIM = LocalizedString.Create("MESSAGE_CENTER_MODAL_CLAIM", "CLAIM");
    private static readonly LocalizedString MESSAGE_CENTER_CLAIMING = LocalizedString.Create("MESSAGE_CENTER_CLAIMING", "Claiming...");

    private const int MaxFlights = 8;

    private const float FlightDelay = 0.08f, JumpSeconds = 0.12f, FoldSeconds = 0.2f;

    [Set] public required ObjectTemplate LetterFrame { get; init; }
    [Set] public required ObjectTemplate GiftFrame { get; init; }
    [Set] public required ObjectTemplate LetterBackground { get; init; }

    /// <summary>The colour of the writing in letters.</summary>
    [Set] public Color Ink { get; init; }

    /// <summary>Claims of the list that the server hasn't answered yet.</summary>
    private int _pendingClaims;

    private void OnMessageCellButtonPressed(MessageCell cell, InboxMessage message)
    {
        if (!message.Openable && !message.Claimable) return;
        cell.DisableInteraction();
        if (message.Openable) ModalManager.Instance.PushModal(LetterOf(message));
        else StartRoutine(Claim(new ClaimInboxMessageRequest(message.Id), [message]));
    }

    private void OnClaimAllPressed()
    {
        FooterButton.Disabled = true;
        StartRoutine(ClaimAll());
    }

    private IEnumerator ClaimAll()
    {
        var all = new ClaimAllInboxMessagesRequest { InboxMessageId = [.. Messages.Select(static message => message.Id)] };
        yield return Claim(all, [.. Messages.Where(static message => message.Claimable)]);
        FooterButton.Disabled = false;
        SceneManager.Instance.ShowDueModalOrRefresh();
    }

    private void OnRecurringPressed(RecurringProductWidget widget, RecurringProduct product)
    {
        var id = product.StoreProductId;
        if (RecurringProductUtil.IsProductClaimable(id)) StartRoutine(ClaimInstalment(product));
        else if (!RecurringProductUtil.IsProductActive(id) && RecurringProductUtil.IsProductAvailable(id))
        {
            Analytics.Instance.NavigationButtonPress($"{Scene.MessageCenter}", id, $"{Scene.StoreGems}", "", "", "");
            NavigationUtil.Open(new StoreGemsSceneModel());
        }
    }

    private IEnumerator ClaimInstalment(RecurringProduct product)
    {
        yield return OffersManager.ClaimInstalment(ConfigManager.Data.StoreProducts[product.StoreProductId], $"{MESSAGE_CENTER_CLAIMING}");
        OnRefresh(null);
    }

    /// <summary>Claims messages of the list, which stands still until the server has answered.</summary>
    private IEnumerator Claim<T>(IRequest<T> request, IReadOnlyList<InboxMessage> messages) where T : Record, new()
    {
        Table.StopMovement();
        Table.SkipUpdateTableRect = true;
        var spinner = ChromeManager.Instance.RequestSpinner(0, $"{MESSAGE_CENTER_CLAIMING}");
        _pendingClaims++;
        try { yield return PurchaseFlight.Await(ThriftServer.Instance.Send(request)); }
        finally
        {
            _pendingClaims--;
            ChromeManager.Instance.SpinnerDone(spinner);
        }
        foreach (var message in messages) Analytics.Instance.InboxClaim(message);
        using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return PlayClaims(messages);
        OnRefresh(null);
        yield return _reloading;
    }

    /// <summary>Lets the rows disappear, and those below them move up.</summary>
    private IEnumerator PlayClaims(IReadOnlyList<InboxMessage> messages)
    {
        var claimed = Table.Content.Object.GetAllBelow<MessageCell>().Where(cell => messages.Contains(cell.Message!)).Take(MaxFlights).ToList();
        foreach (var cell in claimed)
        {
            cell.PlayClaim(JumpSeconds, FoldSeconds);
            if (cell != claimed[^1]) yield return Wait.Seconds(FlightDelay);
        }
        yield return Wait.Seconds(JumpSeconds);
        _messages.Folding = messages;
        yield return this.Count(1, 0, FoldSeconds, height =>
        {
            _messages.FoldedHeight = height;
            Table.ReflowUI();
        });
    }

    private HorizontalRewardsModel LetterOf(InboxMessage message)
    {
        var layout = ConfigManager.Data.InboxMessageLayouts?.GetValueOrDefault(message.InboxMessageLayoutId ?? "");
        var button = layout is null ? null : ConfigManager.Data.Assets.Need(layout.ClaimButtonAssetId);
        var confirm = message.Rewards.Count > 0 ? $"{MESSAGE_CENTER_MODAL_CLAIM}" : $"{LocalizedButtonStrings.OK_UPPERCASE}";
        return new(message.Title, message.Body, confirm, message.Rewards)
        {
            OnConfirm = () => InboxMessageButton.Claim(message),
            OnSetupAssets = loader =>
            {
                if (button is not null) loader.AddSync<ObjectTemplate>(button);
            },
            OnSetupButtonOverride = loader => button is null ? null : MakeButton(loader, button, message),
            FrameOverride = message.HighlightedReward is { Type: LootItemType.Gift } ? GiftFrame : LetterFrame,
            BackgroundOverride = LetterBackground,
            Ink = Ink,
            ShowCloseButton = layout?.ShowCloseButton == true,
        };
    }

    private static SceneObject? MakeButton(AssetLoader loader, Asset button, InboxMessage message)
    {
        var view = loader.GetSync<ObjectTemplate>(button)?.Make(ModalManager.Instance.ModalController!.SceneObject).Need<InboxMessageView>();
        view?.Setup(message, loader, []);
        return view?.Object;
    }
}
